#include "benches/Bench.h"
#include "engine/draw/PackedPicture.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Video.h"

#include <cstring>

namespace {

constexpr std::string_view Row = "用藤条绑紧的<color=#ab0e0e>石刃</color>，砍得动树 +2", Name = "石斧 x12";

/// The three texts of a list's row, for 500 rows: what one frame may have to do.
void LayOutAListOf500Rows(benchmark::State &state) {
	TextStyle style;
	style.size = 20;
	for (auto _ : state)
		for (int i = 0; i < 500; i++) {
			benchmark::DoNotOptimize(LayOut(Row, style, {240, 60}));
			benchmark::DoNotOptimize(LayOut(Name, style, {120, 30}));
			benchmark::DoNotOptimize(MeasureWidth(Name, style));
		}
}
BENCHMARK(LayOutAListOf500Rows)->Unit(benchmark::kMillisecond);

/// Baseline: the same texts only copied, character by character.
void CopyTheTextsOf500Rows(benchmark::State &state) {
	for (auto _ : state)
		for (int i = 0; i < 500; i++)
			for (std::string_view text : {Row, Name, Name}) {
				std::string copy;
				for (char c : text) copy.push_back(c);
				benchmark::DoNotOptimize(copy);
			}
}
BENCHMARK(CopyTheTextsOf500Rows)->Unit(benchmark::kMillisecond);

void DrawList(Painter &painter) {
	painter.Picture(*Pictures::Get("Theme/Sea"), {}, {0, 0, 1024, 768});
	painter.Picture(*Pictures::Get("Theme/Panel"), {}, {92, 80, 840, 600});
	TextStyle style;
	style.size = 17;
	for (int i = 0; i < 60; i++) {
		Rect box{120.0f + i % 10 * 78, 110.0f + i / 10 * 90, 72, 72};
		painter.Picture(*Pictures::Get("Theme/Slot"), {}, box);
		painter.Text(LayOut("🪓 x48", style, {72, 72}), {}, box, {}, style);
	}
}

/// A full screen without a window, as a test's picture of the screen is drawn.
void DrawAScreenInSoftware(benchmark::State &state) {
	Video::Open({.headless = true});
	for (auto _ : state) benchmark::DoNotOptimize(Video::Picture({1024, 768}, DrawList));
	Video::Close();
}
BENCHMARK(DrawAScreenInSoftware)->Unit(benchmark::kMillisecond);

/// Baseline: as many pixels copied ten times.
void CopyAScreenTenTimes(benchmark::State &state) {
	std::vector<uint32_t> from(1024 * 768, 7), to(1024 * 768);
	for (auto _ : state)
		for (int i = 0; i < 10; i++) {
			std::memcpy(to.data(), from.data(), to.size() * 4);
			benchmark::DoNotOptimize(to.data());
			benchmark::ClobberMemory();
		}
}
BENCHMARK(CopyAScreenTenTimes)->Unit(benchmark::kMillisecond);

/// A map's ground, as its file lies on the disk.
void UnpackAGround(benchmark::State &state) {
	std::string bytes = PackedPicture::Pack(Pictures::Get("Ground/Home")->texture->Pixels());
	for (auto _ : state) benchmark::DoNotOptimize(PackedPicture::Unpack(bytes));
}
BENCHMARK(UnpackAGround)->Unit(benchmark::kMillisecond);

/// Baseline: the same as a PNG file.
void UnpackAGroundAsPng(benchmark::State &state) {
	std::string bytes = Pictures::Get("Ground/Home")->texture->Png();
	for (auto _ : state) benchmark::DoNotOptimize(Bitmap::FromPng(bytes));
}
BENCHMARK(UnpackAGroundAsPng)->Unit(benchmark::kMillisecond);

} // namespace
