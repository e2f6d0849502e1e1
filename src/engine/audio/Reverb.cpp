/*
 * Answers each mono sample with a left and a right one. Every side sums its parallel feedback
 * delays and sends the sum through allpass delays in series. All state lives in the delay lines,
 * so samples must arrive in order, and one Reverb serves one stream.
 */
#include "engine/audio/Reverb.h"

namespace engine::audio {
namespace {

// Lengths without common factors, so that no tone stands out; the right side is a little longer.
constexpr int EchoLengths[] = {1117, 1187, 1277, 1361, 1427, 1493};
constexpr int BlurLengths[] = {557, 439, 223};
constexpr int RightIsLonger = 23;
constexpr float Keep = 0.79f;
constexpr float Dullness = 0.35f;

}  // namespace

// Sizes the lines before any sample, as next() reads line[at] unchecked. The first echo gets 1117
// samples on the left and 1140 on the right.
Reverb::Reverb() {
    for (int side = 0; side < 2; ++side) {
        Side& room = side == 0 ? left_ : right_;
        for (size_t i = 0; i < room.echoes.size(); ++i)
            room.echoes[i].line.resize(size_t(EchoLengths[i] + side * RightIsLonger));
        for (size_t i = 0; i < room.blurs.size(); ++i)
            room.blurs[i].line.resize(size_t(BlurLengths[i] + side * RightIsLonger));
    }
}

float Reverb::Echo::next(float in) {
    const float out = line[at];
    dull = out + Dullness * (dull - out);
    // A lone 1 comes back whole after one round, then as 0.79 * 0.65 = 0.51. Keep must stay below
    // 1, or the echo would never die away.
    line[at] = in + Keep * dull;
    if (++at == line.size()) at = 0;
    return out;
}

float Reverb::Blur::next(float in) {
    const float old = line[at];
    const float out = old - 0.5f * in;
    // Feeding back half of the output makes this an allpass: a lone 1 gives -0.5 at once and 0.75
    // one round later, smearing time without colouring the tone.
    line[at] = in + 0.5f * out;
    if (++at == line.size()) at = 0;
    return out;
}

float Reverb::Side::next(float in) {
    float out = 0;
    for (Echo& echo : echoes) out += echo.next(in);
    for (Blur& blur : blurs) out = blur.next(out);
    return out;
}

void Reverb::add(float in, float& left, float& right) {
    left += left_.next(in);
    right += right_.next(in);
}

}  // namespace engine::audio
