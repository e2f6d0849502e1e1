#pragma once
#include <filesystem>
#include <string>

namespace engine {

namespace Application {
constexpr const char* Version = "0.1.0";  ///< whole numbers only
constexpr const char* Company = "Gravelot";
constexpr const char* Product = "Gravelot";
constexpr const char* Identifier = "io.gravelot.game";
}  // namespace Application

/// The machine the game runs on.
class Device {
public:
    /// `folder` holds the player's data; log-out leaves the file with the identifier alone.
    explicit Device(const std::filesystem::path& folder);

    /// A random text made for this game at its first start: lower-case letters and digits, the same ever after.
    const std::string& uniqueId() const { return uniqueId_; }
    std::string modelName() const;
    std::string name() const;
    /// The English name of the user's language, as in Strings::locales(); "English" for one that the game lacks.
    std::string systemLanguage() const;

private:
    std::string uniqueId_;
};

}  // namespace engine
