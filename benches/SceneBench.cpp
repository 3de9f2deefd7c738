/*
 * Times frames of the scene tree: one with many idle components, against direct calls of the same
 * components, and one that refills a long list. What a frame needs is built before the loop, and
 * the engine is ended after it so that the next benchmark starts without these nodes.
 */
#include "benches/Bench.h"
#include "engine/Engine.h"
#include "engine/draw/Video.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"

namespace {

constexpr int Idlers = 2000, Rows = 500;

class Idler : public Component {
public:
	// Does no work, but keeps the compiler from dropping the call, so what is measured is the cost
	// of reaching it.
	void Frame() override { benchmark::ClobberMemory(); }
};

void Frame_2000_components(benchmark::State &state) {
	NodeRef panel = Canvas::Node()->AddChild("Idlers");
	for (int i = 0; i < Idlers; i++) panel->AddChild("Idler")->Add<Idler>();
	for (auto _ : state) Engine::Step(1 / 60.0f);
	Engine::End();
}
BENCHMARK(Frame_2000_components)->Unit(benchmark::kMicrosecond);

void Frame_2000_components_baseline_plain_calls(benchmark::State &state) {
	std::vector<std::unique_ptr<Component>> idlers;
	// Held by the base class, so the baseline still pays for a virtual call.
	for (int i = 0; i < Idlers; i++) idlers.push_back(std::make_unique<Idler>());
	for (auto _ : state)
		for (auto &idler : idlers) idler->Frame();
}
BENCHMARK(Frame_2000_components_baseline_plain_calls)->Unit(benchmark::kMicrosecond);

/// One frame at 60 Hz has 16.7 ms.
void List_500_rows_refilled(benchmark::State &state) {
	Video::Open({.headless = true});
	Layouts::Define("UIPanel/Rows", R"(<panel><frame height="600"><scroll name="Scroll View">
		<card name="Item" hidden="true"><row left="20" right="20">
			<image name="Icon" sprite="Theme/Slot"/>
			<text name="Name" width="fill" align="left"/>
			<text name="Num" style="small"/>
		</row></card>
	</scroll></frame></panel>)");
	NodeRef panel = Layouts::Make("UIPanel/Rows", Canvas::Node());
	NodeRef content = panel->At("Scroll View/Viewport/Content");
	int number = 0;
	for (auto _ : state) {
		for (auto &child : content->Children()) {
			// The hidden card is the pattern that the new rows are cloned from, so it has to
			// survive the clearing.
			if (child->name == "Item") continue;
			child->name = "Delete";
			child->Remove();
		}
		for (int i = 0; i < Rows; i++) {
			NodeRef row = content->Child("Item")->Clone(content);
			row->name = std::to_string(i);
			// Counts on over the refills: the first ends at 499, the second begins with 500. So a
			// name is new each time, while the amount below repeats.
			row->Find<Text>("Name")->text = "石斧 " + std::to_string(number++);
			row->Find<Text>("Num")->text = "x " + std::to_string(i);
			row->Show(true);
		}
		Engine::Step(1 / 60.0f);
	}
	Engine::End();
}
BENCHMARK(List_500_rows_refilled)->Unit(benchmark::kMillisecond);

} // namespace
