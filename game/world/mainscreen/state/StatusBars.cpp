/*
 * Keeps three bars in step with the hero's values by comparing them in each frame, so that whoever
 * changes a value need not report it. The table Bars, in the order of the enum, ties each bar to
 * its node, attribute, caption and field. UpdateAttrib also lights the bar up, and WatchHealth
 * runs beside Frame on a timer of its own.
 */
#include "game/world/mainscreen/state/StatusBars.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/save/PlayerData.h"
#include "game/ui/Uncovered.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/role_attribute_buff.h"

#include <algorithm>

static constexpr struct {
	const char *path;
	int attribute, caption;
	double HeroInfo::*value;
} Bars[StatusBars::Count] = {
    {"UpLeft/Hp", Attributes::Hp, 27, &HeroInfo::Hp},
    {"UpLeft/Vigor", Attributes::Vigour, 28, &HeroInfo::Vigor},
    {"UpLeft/Food", Attributes::Food, 29, &HeroInfo::Food},
};

static float Highest(int bar) { return Hero::GetHeroAttrib(Bars[bar].attribute, true); }
static double Value(int bar) { return PlayerData::GetHero()->*Bars[bar].value; }

void StatusBars::FirstFrame() {
	auto lookUp = [this] {
		for (int bar = 0; bar < Count; bar++) highest[bar] = Highest(bar);
	};
	lookUp();
	Uncovered::screens->Add(*this, lookUp); // what was bought or put on there may have raised them
	Run(WatchHealth());
}

void StatusBars::Frame() {
	constexpr float Danger = 0.05f, LookUpAfter = 10;
	for (Bar bar : {Hp, Vigour, Food}) {
		// shown is empty at first, and an empty optional differs from any number, so each bar is
		// drawn in the first frame.
		if (shown[bar] != Value(bar)) Fill(bar, -1);
		age[bar] += Clock::RealStep();
		// The ages start at 0, 3 and 6, so the first lookups come after 10, 7 and 4 seconds and
		// not in one frame.
		if (age[bar] >= LookUpAfter) {
			age[bar] = 0;
			highest[bar] = Highest(bar);
		}
		At(Bars[bar].path)->At("DangerState")->Show(Value(bar) < double(Danger) * highest[bar]);
	}
}

/// The edges of the screen flash red from time to time.
Task StatusBars::WatchHealth() {
	for (;;) {
		co_await Seconds(10);
		// Starts below a tenth, earlier than the glow at a twentieth, and looks the highest value
		// up itself.
		if (Value(Hp) < 0.1 * Highest(Hp)) At("HpHint")->Show(true);
	}
}

void StatusBars::SetAttribName() {
	for (auto &bar : Bars) At(bar.path)->Find<Text>("Text")->text = DescFormat::GetWorldStockDesc(bar.caption);
}

void StatusBars::UpdateAttrib(Bar bar, float highest) {
	Fill(bar, highest);
	At(Bars[bar].path)->At("Hint")->Show(true);
	InitBuffHint();
}

void StatusBars::Fill(Bar bar, float highest) {
	if (highest < 0) highest = Highest(bar);
	NodeRef widget = At(Bars[bar].path);
	// Keeps the raw value: if the 0 from below were kept, a negative value would differ in each
	// frame and be drawn again and again.
	shown[bar] = Value(bar);
	double value = std::max(*shown[bar], 0.0); // a dead hero may have fallen below
	widget->Find<Image>("Image")->fill.amount = highest > 0 ? float(value / highest) : 0;
	widget->Find<Text>("Num")->text = Format("{0}/{1}", Truncate(value), Truncate(highest));
}

void StatusBars::InitBuffHint() {
	bool marked[Count] = {};
	for (auto &[id, buff] : PlayerData::GetHero()->BuffDic) {
		int number = ToInt(id);
		auto *row = CSV::role_attribute_buff::Get(number);
		if (!row || row->is_disp() != 1) continue;
		// Numbers outside the three ranges, such as 15, mark no bar.
		if (number >= 1 && number <= 5) marked[Vigour] = true;
		if (number >= 6 && number <= 10) marked[Food] = true;
		if (number >= 21 && number <= 30) marked[Hp] = true;
	}
	for (int bar = 0; bar < Count; bar++) At(Bars[bar].path)->At("BuffHint")->Show(marked[bar]);
}
