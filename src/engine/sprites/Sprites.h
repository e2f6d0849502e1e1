#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/The.h"
#include "engine/draw/Atlas.h"
#include "engine/sprites/Sprite.h"

namespace engine {

class LineReader;
struct Picture;

/// Which address shows which picture: the text files of a folder, one line for an address or a pattern.
/// `assets/sprites/README.md` explains the lines.
class Sprites {
public:
    explicit Sprites(const std::filesystem::path& folder);

    /// Never empty: an address that no line names shows a plain mark, and the log says so once.
    Ref<Sprite> find(std::string_view address);
    /// Those that have a line of their own, without the ones that only a pattern covers.
    std::vector<std::string> addresses() const;

    /// Takes pictures of models. There is none while nothing is drawn.
    std::function<Picture(const ModelView&)> photographer;
    /// Where the picture is or will be seen. It is taken after its first use and kept; one that is shown large, on a
    /// square with such a side, is taken large.
    std::optional<AtlasCell> pictureOf(const ModelView& view, float side = 0);
    /// Takes the pictures that were asked for, one after the other until the time is up, so that a window full of them
    /// opens without a halt. Answers whether there were any.
    bool takePictures(float seconds);
    void forgetPictures();  ///< for a new atlas

private:
    struct Rule {
        std::string pattern;  // "*" stands for anything
        std::string layers;
        std::string place;
        size_t literal;  // characters that are no "*"
    };

    void read(LineReader& line, const std::string& place);
    const Rule* ruleFor(std::string_view address, std::vector<std::string>& captured) const;
    Ref<Sprite> make(std::string_view address, const Rule& rule, const std::vector<std::string>& captured);
    SpriteLayer readLayer(LineReader& line, const std::vector<std::string>& captured);
    void readOption(LineReader& line, SpriteLayer& layer);
    Ref<Sprite> mark(std::string_view address) const;

    std::map<std::string, Rule, std::less<>> exact_;
    std::vector<Rule> patterns_;
    std::map<std::string, Ref<Sprite>, std::less<>> made_;
    std::vector<std::pair<ModelView, AtlasCell>> pictures_;
    size_t taken_ = 0;  // so many of them
    int depth_ = 0;
};

template <class T>
struct AssetType;

/// Code loads sprites like every other asset.
template <>
struct AssetType<Sprite> {
    static Ref<Sprite> read(const std::string& address) { return the<Sprites>().find(address); }
};

}  // namespace engine
