/*
 * Shows the visitors at home and answers taps on them. ShowWidget polls twice a second and decides
 * from the visitors' records who is visible; no figure is told of a change. A tap goes through
 * OnClickFigure, which treats the snow figure and Mike apart and hands the rest to WidgetFunction,
 * where the type in the visitor's row chooses the panel. The collection events share one path,
 * OpenCollectionEvent, whose callback marks the visitor as done.
 */
#include "game/home/yard/VisitorFigures.h"

#include "game/app/text/Countdown.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/yard/Visitors.h"
#include "game/modes/exploration/CollectionEventsPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/tasks/plots/NpcTalkPanel.h"
#include "game/ui/Toast.h"
#include "game/world/elements/MapWidgetPanel_1.h"
#include "game/world/elements/MapWidgetPanel_2.h"
#include "game/world/elements/MapWidgetPanel_6.h"
#include "game/world/elements/MapWidgetPanel_7.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/widgets/WidgetClicks.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/game_para.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(VisitorFigures)

namespace {

constexpr int NotHereNow = 4401;   ///< a text
constexpr int HidesVisitors = 104; ///< a row of game_para
constexpr int MikesGoods = 1150;

/// A visitor who is done with goes away for a while.
void OpenCollectionEvent(const std::shared_ptr<MapWidgetNature> &visitor, std::string finished) {
	constexpr int Gone = -1; // a renew_disp
	using NewMap_2::CollectionEventsPanel;
	// The closure holds the shared pointer, so the visitor's record lives until the panel has
	// called back.
	auto leaves = [visitor, finished = std::move(finished)] {
		auto *row = CSV::part_respond_event_def::Find(visitor->ID);
		// A renew_disp of -1 marks the visitor as used instead of dropped. Any other value, or a
		// missing row, drops him. The time of use is recorded in both cases.
		visitor->IsDrop = !row || row->renew_disp() != Gone;
		if (!visitor->IsDrop) visitor->SetIsUse(true);
		ScenePassModule::WidgetUseTime(*visitor);
		// An empty name means that the end is not reported, as with the owl.
		if (!finished.empty()) TalkingDataMoudle::GameMonitorByKeyValuePair("上门伙伴", finished, "*");
	};
	Visitors::BeginEvents(*visitor);
	if (auto panel = Open<CollectionEventsPanel>())
		panel->Init(visitor, leaves, CollectionEventsPanel::IntoType::TaskList);
}

template<class Popup, class... Args> void OpenWith(Args &&...args) {
	if (auto popup = Open<Popup>()) popup->Init(std::forward<Args>(args)...);
}

} // namespace

void VisitorFigures::Created() {
	Bind("Area/Snow", Visitors::SnowSculpture, "点击雪貂");
	Bind("Area/Mike", Visitors::Mike, "点击麦克");
	Bind("Area/MysteryMan", Visitors::MysteryMan, "点击麦克");
	Bind("Area/Hidden", Visitors::HiddenFigure, "点击剪影");
	OnClick("AdOwl", [] {
		auto owl = Visitors::StateOf(Visitors::AdOwl);
		if (!owl || !OpenMap::TakesTap()) return;
		// The owl is shown whenever its record exists, also while it is used up, so the tap has to
		// tell the difference.
		owl->IsUse() ? Toast(NotHereNow) : OpenCollectionEvent(owl, "");
	});
}

void VisitorFigures::Bind(const std::string &path, int WidgetID, std::string action) {
	if (auto *row = CSV::part_respond_event_def::Find(WidgetID))
		SetText(path + "/Name", DescFormat::GetDesc(row->name()));
	OnClick(path, [=] { OnClickFigure(WidgetID, action); });
}

Task VisitorFigures::ShowWidget() {
	constexpr double Pause = 0.5;
	for (;; co_await Seconds(Pause)) {
		At("AdOwl")->Show(bool(Visitors::GetMapWidgetNature(Visitors::AdOwl)));
		auto *hidden = CSV::game_para::Find(HidesVisitors);
		// The area is hidden only by a row with the value 1; a missing row leaves it visible.
		At("Area")->Show(!hidden || hidden->para() != 1);
		// Mike and the mystery man exclude each other: passing the first map swaps one for the
		// other.
		bool isMikeKnown = PlayerData::Me->resourceMapInfo->IsPassMap_1;
		ShowFigure("Area/Snow", Visitors::SnowSculpture, true);
		ShowFigure("Area/Mike", Visitors::Mike, isMikeKnown);
		ShowFigure("Area/MysteryMan", Visitors::MysteryMan, !isMikeKnown);
		ShowFigure("Area/Hidden", Visitors::HiddenFigure, true);
	}
}

/// Where one has a widget with "Time" behind his name, it tells who will be back, and when.
void VisitorFigures::ShowFigure(const std::string &path, int WidgetID, bool mayCome) {
	// A visitor without a row cannot come, and so gets no countdown either.
	mayCome = mayCome && CSV::part_respond_event_def::Find(WidgetID);
	auto visitor = mayCome ? Visitors::GetMapWidgetNature(WidgetID) : nullptr;
	bool isHere = visitor && !visitor->IsDrop;
	At(path)->Show(isHere);
	// For "Area/Snow" this is "Area/SnowTime", a node beside the figure. It is optional, and its
	// absence ends the method.
	NodeRef countdown = node->Child(path + "Time");
	if (!countdown) return;
	// The countdown takes the figure's place while he is away, but not for one who may not come at
	// all.
	countdown->Show(mayCome && !isHere);
	if (!countdown->Shown()) return;
	countdown->Get<Text>()->text =
	    Find<Text>(path + "/Name")->text + "\n" + Countdown(Visitors::GetUpdateNeedTime(WidgetID));
}

void VisitorFigures::OnClickFigure(int WidgetID, const std::string &action) {
	if (!OpenMap::TakesTap()) return;
	auto visitor = Visitors::GetMapWidgetNature(WidgetID);
	if (!visitor) return Toast(NotHereNow);
	if (WidgetID == Visitors::SnowSculpture) {
		// A snow figure that is already dropped opens nothing, though the tap is still reported
		// below.
		if (!visitor->IsDrop) OpenCollectionEvent(visitor, "雪貂完成");
	} else if (WidgetID == Visitors::Mike && !RightOffer::IsBought(MikesGoods)) {
		RightOffer::OpenMall(MikesGoods);
	} else {
		WidgetFunction(*visitor);
	}
	// Reached by every tap that found a visitor, whatever it opened; the early returns above
	// report nothing.
	TalkingDataMoudle::GameMonitorByKeyValuePair("上门伙伴", action, "*");
}

void VisitorFigures::WidgetFunction(MapWidgetNature &visitor) {
	auto *row = CSV::part_respond_event_def::Get(visitor.ID);
	if (!row || visitor.IsUse()) return;
	// The tap is noted before is_click is asked, so a visitor that opens nothing counts as clicked
	// too.
	visitor.IsClicked = true;
	if (row->is_click() != 1) return;
	switch (row->type()) {
	case WidgetType::Reward:
	case WidgetType::Blessing: return OpenWith<MapWidgetPanel_1>(visitor);
	case WidgetType::Find: return OpenWith<MapWidgetPanel_6>(visitor);
	case WidgetType::Chest: return OpenWith<MapWidgetPanel_7>(visitor);
	// The talk is the fallback for when OpenTasksOf returns false. Here void() gives both branches
	// the type void, so that the result can be returned.
	case WidgetType::TaskGiver: return WidgetClicks::OpenTasksOf(visitor) ? void() : OpenWith<NpcTalkPanel>(visitor.ID);
	case Visitors::CollectionEvent:
		// Hold supplies the shared pointer that the event's callback needs, since only a reference
		// is at hand.
		return visitor.IsDrop ? void() : OpenCollectionEvent(MapElementModule::Hold(visitor), "剪影完成");
	case WidgetType::Puzzle:
		// A locked puzzle opens the same panel as a chest, and the riddle itself comes only once
		// it is unlocked.
		return visitor.IsUnLock ? OpenWith<PuzzlePanel>(visitor) : OpenWith<MapWidgetPanel_7>(visitor);
	default: return OpenWith<MapWidgetPanel_2>(visitor);
	}
}
