// Saves and amounts. One core; the limits stand beside each figure.
#include <benchmark/benchmark.h>

#include "engine/json/Json.h"
#include "engine/number/BigInt.h"
#include "engine/text/Digest.h"
#include "engine/time/DateTime.h"

using namespace engine;

namespace {

struct Item {
    int64_t uid = 0;
    int32_t kind = 0;
    float power = 0;
    BigInt amount;
    DateTime since;
    std::string name;
    // Pairs each member with a word and a numeral. The numerals run from 0 to 5 and no two members
    // share one.
    static void describe(Fields<Item>& f) {
        f.saved<&Item::uid>("uid", "0");
        f.saved<&Item::kind>("kind", "1");
        f.saved<&Item::power>("power", "2");
        f.saved<&Item::amount>("amount", "3");
        f.saved<&Item::since>("since", "4");
        f.saved<&Item::name>("name", "5");
    }
};

struct Document : Shared {
    // Made at once, so that bigDocument can put items in straight away.
    Map<int64_t, Item> items = Map<int64_t, Item>::make();
    static void describe(Fields<Document>& f) { f.saved<&Document::items>("items", "0"); }
};

/// About 50 kB as text.
Document bigDocument() {
    Document document;
    const DateTime start(2026, 1, 1, 0, 0, 0, DateTime::Mark::Utc);
    // Item 41, for example, has uid 100041, kind 11, power 15.17, amount 7 and the time 00:41. The
    // amounts climb to 7 to the power of 39 and pass 64 bits from the power of 23 on, so small and
    // large numbers are both covered.
    for (int i = 0; i < 480; ++i)
        document.items[i] = {100000 + i,
                             i % 30,
                             float(i) * 0.37f,
                             BigInt::pow(7, i % 40),
                             start + TimeSpan::fromMinutes(i),
                             "item " + std::to_string(i)};
    return document;
}

void WriteDocument(benchmark::State& state) {  // at most 0.5 ms
    const Document document = bigDocument();
    size_t size = 0;
    for (auto _ : state) {
        // Both the writing and the digest of the text are inside the timed loop.
        const std::string text = json::write(document);
        benchmark::DoNotOptimize(digest(text));
        size = text.size();
    }
    state.counters["bytes"] = double(size);
}
BENCHMARK(WriteDocument)->Unit(benchmark::kMicrosecond);

void ReadDocument(benchmark::State& state) {  // at most 1 ms
    // The text is made before the loop, so only the reading is timed.
    const std::string text = json::write(bigDocument());
    for (auto _ : state) benchmark::DoNotOptimize(json::read<Document>(text));
}
BENCHMARK(ReadDocument)->Unit(benchmark::kMicrosecond);

// Amounts below 10^18: at most 50 ns each.
void AddAmounts(benchmark::State& state) {
    BigInt a = 123456789012345678, b = 987654321;
    for (auto _ : state) {
        // Makes the compiler assume that the amount may have changed; otherwise it could work out
        // the sum once and reuse it in all rounds.
        benchmark::DoNotOptimize(a);
        benchmark::DoNotOptimize(a + b);
    }
}
BENCHMARK(AddAmounts);

void CompareAmounts(benchmark::State& state) {
    // The amounts differ in size by eight digits, so this does not time the comparison of equal or
    // nearly equal numbers.
    BigInt a = 123456789012345678, b = 987654321;
    for (auto _ : state) {
        benchmark::DoNotOptimize(a);
        benchmark::DoNotOptimize(a < b);
    }
}
BENCHMARK(CompareAmounts);

void ScaleAmounts(benchmark::State& state) {  // by a factor in fixed point, as prices and profits are
    BigInt a = 123456789012345678, factor = 1049999936, scale = 1000000000;
    for (auto _ : state) {
        benchmark::DoNotOptimize(a);
        // Multiplies before dividing to keep the digits. The product, about 1.3 * 10^26, is beyond
        // 64 bits, though the result of about 1.296 * 10^17 fits again.
        benchmark::DoNotOptimize(a * factor / scale);
    }
}
BENCHMARK(ScaleAmounts);

}  // namespace
