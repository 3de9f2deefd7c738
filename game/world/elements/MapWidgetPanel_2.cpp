/*
 * Serves two kinds of element with one pop-up. A passage shows its price, or how long it is still
 * free, and its button goes there through Passage::Go; any other element shows two tips, and its
 * button opens a trader's panel if the type has one. IsPassage makes this choice both when the
 * panel is filled and when the button is pressed. The talk button stands apart from both and is
 * there for the elements listed in Talkers.
 */
#include "game/world/elements/MapWidgetPanel_2.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/save/GameInfoData.h"
#include "game/shop/mall/traders/WalkerBusinessmanPanel.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/Screen.h"
#include "game/world/elements/Passage.h"
#include "game/world/elements/exchange/MysteriousOldManPanel.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(MapWidgetPanel_2)
SCREEN(MapWidgetPanel_2, .world = Screen::SlowAsMenu)

namespace {

enum : int { Left = 407, Talk = 3217 };
constexpr int CaveMouth = 100121;

/// Somebody who has one story for the first talk of a day, and another for the rest of it.
struct Talker {
	int element, first, later;
};
// The id of the first story is also the mark that it was heard today: 100007 tells 110016 once and
// then 110017.
constexpr Talker Talkers[] = {{100007, 110016, 110017}, {100008, 110018, 110019}};

const Talker *FindTalker(int element) {
	auto found = std::ranges::find(Talkers, element, &Talker::element);
	return found == std::end(Talkers) ? nullptr : found;
}

} // namespace

void MapWidgetPanel_2::Created() {
	ElementPopup::Created();
	OnClick("Talk", &MapWidgetPanel_2::OnClickTalk);
	SetText("Talk/Text", Word(Talk));
}

void MapWidgetPanel_2::Init(MapWidgetNature &widgetNature, std::function<void()> callBack) {
	JumpCallBack = std::move(callBack);
	// UpdateConsumeText may still be counting for an earlier element, and would write into the
	// cost line of this one.
	StopAll();
	if (!Present(&widgetNature)) return;
	// OnClickTalk relies on this: it uses what FindTalker returns without a test, so the button
	// must stay hidden where there is no talker.
	bool talks = !IsPassage() && FindTalker(row->id());
	At("Talk")->Show(talks);
	// Next to the talk button it moves 150 to the right; alone it stands in the middle.
	At("Button")->SetLocalPos({talks ? 150.0f : 0.0f, -152});
	if (IsPassage())
		InitType_3();
	else
		InitType_4_5();
}

bool MapWidgetPanel_2::IsPassage() const {
	return row->type() == WidgetType::Passage || row->type() == WidgetType::FarPassage;
}

void MapWidgetPanel_2::InitType_3() {
	SetText("Tips", DescFormat::GetDesc(row->tips1()));
	Run(UpdateConsumeText());
	if (row->id() == CaveMouth) ChapterIIOptimizationData::Instance->AddFinishProcedureType(ProcedureType::FindCave);
}

void MapWidgetPanel_2::InitType_4_5() {
	// If one of the tips is empty, Trim removes the line break that is left over.
	SetText("Tips", std::string(Trim(DescFormat::GetDesc(row->tips2()) + "\n" + DescFormat::GetDesc(row->tips3()))));
}

Task MapWidgetPanel_2::UpdateConsumeText() {
	// Counts down frame by frame until nothing is left, and then shows the price. With 125.7
	// seconds left it shows 2 minutes and 5 seconds. Where FreeSeconds is 0 from the start, the
	// loop is skipped and the price appears at once.
	while (double left = Passage::FreeSeconds(*row)) {
		int seconds = Truncate(left);
		ShowCostLine(Word(Left) + AsText(seconds / 60) + Word(Words::MinutesUnit) + AsText(seconds % 60) +
		             Word(Words::SecondsUnit));
		co_await NextFrame();
	}
	ShowCost({*row, ElementBag::Backpack()});
}

void MapWidgetPanel_2::OnClickBtn() { IsPassage() ? OnClickType3Btn() : OnClickotherTypeBtn(); }

void MapWidgetPanel_2::OnClickType3Btn() {
	// If the cost could not be paid, the pop-up stays open and the callback does not run.
	if (!Passage::Go(*row)) return;
	Close();
	if (JumpCallBack) JumpCallBack();
}

void MapWidgetPanel_2::OnClickotherTypeBtn() {
	Close();
	if (row->type() == WidgetType::Merchant) {
		if (auto merchant = Open<WalkerBusinessmanPanel>()) merchant->Init(*state);
	} else if (row->type() == WidgetType::Exchange) {
		if (auto oldMan = Open<MysteriousOldManPanel>()) oldMan->Init(*state);
	}
}

void MapWidgetPanel_2::OnClickTalk() {
	const Talker &talker = *FindTalker(row->id());
	auto &heardToday = GameInfoData::Me->todayActivityRecord->PlotIDs;
	bool isFirst = !Util::ArrayContain(heardToday, talker.first);
	// Noted before the story is told, so the next press finds it and gets the later one.
	if (isFirst) heardToday.push_back(talker.first);
	MapElementModule::Tell(isFirst ? talker.first : talker.later, 1);
}
