#pragma once
#include <filesystem>
#include <string>

/// A PostgreSQL database in a temporary folder, as scripts/host sets it up. It goes with this object.
class TestHost {
public:
    TestHost();
    ~TestHost();
    TestHost(const TestHost&) = delete;
    TestHost& operator=(const TestHost&) = delete;

    void start(const std::string& switches = "");   ///< of scripts/host
    void stop(const std::string& user = "") const;  ///< as this user, if given
    void run(const std::string& statements) const;  ///< as the keeper of the database, who may do anything
    const std::filesystem::path& folder() const { return folder_; }

    std::string player, developer;  ///< the two settings

private:
    std::filesystem::path folder_;
    std::string port_;
};
