#pragma once
#include <array>
#include <vector>

namespace engine::audio {

/// A small, soft room: parallel echoes that lose their brightness, then blurred.
class Reverb {
public:
    Reverb();
    /// Adds the room's answer to one sample.
    void add(float in, float& left, float& right);

private:
    struct Echo {
        std::vector<float> line;
        size_t at = 0;
        float dull = 0;
        float next(float in);
    };
    struct Blur {
        std::vector<float> line;
        size_t at = 0;
        float next(float in);
    };
    struct Side {
        std::array<Echo, 6> echoes;
        std::array<Blur, 3> blurs;
        float next(float in);
    };
    Side left_;
    Side right_;
};

}  // namespace engine::audio
