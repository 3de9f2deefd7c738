#include "benches/Bench.h"
#include "engine/draw/Pictures.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/pictures/ImageSplitter.h"
#include "tables/item_auxiliary_def.h"
#include "tests/Game.h"

namespace {

constexpr double FrameSeconds = 1 / 60.0;

/// The title screen, and the time of one of its frames as the baseline of what opens over it.
struct Screen {
	Game game;
	Screen() {
		LoadPanel::ClosePanel("StatementPanel");
		LoadPanel::AddPanel("StartUIPanel");
		game.Pass(1);
	}
};

void Dialog_baseline_frame(benchmark::State &state) {
	Screen screen;
	for (auto _ : state) Engine::Step(FrameSeconds);
}
BENCHMARK(Dialog_baseline_frame)->Unit(benchmark::kMillisecond);

/// Both frames, the one that opens it and the one that closes it; each may take 16.7 ms.
void Dialog_opened_and_closed(benchmark::State &state) {
	Screen screen;
	for (auto _ : state) {
		LoadPanel::AddPanel("SmallHintPanel");
		SmallHintPanel::Me->Init("提示", "夜里林子里有狼。\n现在出发，到松林要走 40 分钟，确定吗？", {});
		Engine::Step(FrameSeconds);
		LoadPanel::ClosePanel("SmallHintPanel");
		Engine::Step(FrameSeconds);
	}
}
BENCHMARK(Dialog_opened_and_closed)->Unit(benchmark::kMillisecond);

/// The frame that opens it; it may take 16.7 ms.
void Reward_of_100_items(benchmark::State &state) {
	Screen screen;
	Records<PropInfo> items;
	while (items.size() < 100)
		for (auto &item : CSV::item_auxiliary_def::ms_table) items.push_back(PropModule::CreatProp(1, item.id(), 3));
	items.resize(100);
	for (auto _ : state) {
		LoadPanel::AddPanel("ShowRewardPanel");
		ShowRewardPanel::Me->Init(items);
		Engine::Step(FrameSeconds);
		state.PauseTiming();
		LoadPanel::ClosePanel("ShowRewardPanel");
		Engine::Step(FrameSeconds);
		state.ResumeTiming();
	}
}
BENCHMARK(Reward_of_100_items)->Unit(benchmark::kMillisecond);

/// A picture of 1000 x 800 pixels in 10,000 cells, or the screen without it.
struct Mosaic : Screen {
	std::shared_ptr<const Sprite> picture =
	    Pictures::Make(std::make_shared<Texture>(1000, 800, Pixel{90, 160, 120, 255}));
	NodeRef node;
	explicit Mosaic(int cells) {
		Layouts::Define("UIPanel/Mosaic", "<panel><image name='Item' hidden='true' hit='false'/></panel>");
		node = Layouts::Make("UIPanel/Mosaic", Canvas::Node());
		auto splitter = node->Add<ImageSplitter>();
		splitter->texture = picture.get();
		splitter->gridSize = cells;
		Engine::Step(FrameSeconds);
	}
};

void Mosaic_frame(benchmark::State &state) {
	Mosaic mosaic(int(state.range(0)));
	for (auto _ : state) Engine::Step(FrameSeconds);
}
BENCHMARK(Mosaic_frame)->Unit(benchmark::kMillisecond)->ArgName("side")->Arg(0)->Arg(100);

/// By the processor alone, as without a window.
void Mosaic_drawn(benchmark::State &state) {
	Mosaic mosaic(int(state.range(0)));
	for (auto _ : state) Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
}
BENCHMARK(Mosaic_drawn)->Unit(benchmark::kMillisecond)->ArgName("side")->Arg(0)->Arg(100);

} // namespace
