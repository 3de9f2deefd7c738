/*
 * Shows up to ten footprints of raiders in the museum on the screen and lets its owner wipe them
 * off for a price. Five times a second the marks are updated and matched to the numbered nodes;
 * when a footprint appears or disappears, the owner's score is worked out and recorded again. A
 * tap leads from the question through a second check to the request, and the price is paid only on
 * its answer. MuseumShowroomController does the same, but first moves the footprints to the
 * showroom on the map.
 */
#include "game/modes/museum/raids/traces/IntrusionMarks.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/scene/MuseumScene.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"

#include <algorithm>
#include <cmath>

namespace Museum {

COMPONENT_NAME(IntrusionMarks)
COMPONENT_NAME(MuseumShowroomController)

static constexpr int Most = 10;
static constexpr int PerMinute = 505, Thread = 16010; // the type and id of what wipes them off

// Half a piece for each 60 of the time left, rounded up: 600 gives 10 × 0.5 = 5, 601 already gives
// 6.
static int PriceOf(const MuseumIntrusionMark::IntrusionMark &mark) {
	return int(std::ceil(float(mark.GetSurplusTime()) / 60 * 0.5f));
}

void IntrusionMarks::Created() {
	for (int index = 1; index <= Most; index++) {
		At(AsText(index))->Show(false);
		// The handler keeps only the number, so a tap looks up whatever mark is there at that
		// moment.
		OnClick(AsText(index), [index] { OnClickIntrusionMark(index); });
	}
}

void IntrusionMarks::Frame() {
	constexpr float Interval = 0.2f;
	if ((updateTimer += Clock::Step()) < Interval) return;
	updateTimer = 0;
	UpdateIntrusionMark();
}

void IntrusionMarks::UpdateIntrusionMark() {
	constexpr int FootprintsOf = 3438;
	MuseumIntrusionMark &marks = Museum::Instance->museumViewData->Marks();
	marks.Update();
	bool isChanged = false;
	for (int index = 1; index <= Most; index++) {
		NodeRef footprint = At(AsText(index));
		auto *mark = marks.intrusionMarkDic.Find(index);
		// Compared before Show changes the node. Only an appearing or vanishing footprint causes a
		// rescore, not the running time.
		isChanged |= footprint->Shown() != (mark != nullptr);
		footprint->Show(mark != nullptr);
		if (!mark) continue;
		footprint->Find<Text>("Time")->text = mark->GetSurplusTimeString();
		std::string raider = mark->nickname;
		// With a limit of 9, a name of 12 characters keeps its first 9 and gets three dots. The
		// default limit, npos, never cuts.
		if (Length(raider) > LongestName()) raider = Substring(raider, 0, LongestName()) + "...";
		footprint->Find<Text>("Name")->text = Format(Word(FootprintsOf), raider);
	}
	if (isChanged) Rescore();
}

/// They lower the value of the player's own collection; what others' is worth, they report.
void IntrusionMarks::Rescore() {
	if (!Museum::Instance->museumViewData->IsOwn()) return;
	Museum::UpdateScore();
	Museum::RecordsRankScore();
}

void IntrusionMarks::OnClickIntrusionMark(int index) {
	constexpr int WipeOff = 3439;
	auto *mark = Museum::Instance->museumIntrusionMark.intrusionMarkDic.Find(index);
	// Visitors see the footprints too, but their taps do nothing.
	if (!mark || !Museum::Instance->museumViewData->IsOwn()) return;
	int price = PriceOf(*mark);
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	std::string cost =
	    Format(DescFormat::GetDesc("{0}{1}#{0}{1}#{0} × {1}"), price, PropModule::GetPropName(PerMinute, Thread));
	// The start time goes along with the number, because another raider's mark may have taken the
	// same place before the player confirms.
	question->Init_2(Word(Words::Note), Format(Word(WipeOff), cost), Word(Words::OK), Word(Words::Cancel),
	                 [index, start = mark->startTime] { WipeOffMark(index, start); });
}

/// Meanwhile it has faded, and may be gone.
void IntrusionMarks::WipeOffMark(int index, int64_t start) {
	constexpr int IsClean = 3440;
	MuseumIntrusionMark &marks = Museum::Instance->museumIntrusionMark;
	marks.Update();
	auto *mark = marks.intrusionMarkDic.Find(index);
	if (!mark || mark->startTime != start) return Toast(IsClean);
	// The price is worked out anew on confirming, so it can be lower than the one in the question,
	// and is then held until the answer.
	Museum::DeleteIntrusionMarkInfo(index, [price = PriceOf(*mark)](const Json &) {
		BackpackModule::DeleteProp(PerMinute, Thread, price); // what there is of it is enough
		Rescore();
		Toast(IsClean);
		TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "消除入侵痕迹", "*");
	});
}

void MuseumShowroomController::UpdateIntrusionMark() {
	auto &decorations = Museum::Instance->museumViewData->Placed(PlaceType::Decoration);
	auto showroom = std::ranges::find_if(decorations,
	                                     [](auto &thing) { return MuseumCollection::IsShowroomDecoration(thing->ID); });
	Ref<PlacedView> view = showroom == decorations.end() ? Ref<PlacedView>() : MuseumScene::Me->ViewOf(*showroom);
	// Without a showroom in view the marks are shrunk to nothing; the node itself stays switched
	// on.
	node->scale = view ? Vec3{1, 1, 1} : Vec3{0, 0, 1};
	// Half the width is added to the showroom's own position.
	if (view) node->SetLocalPos(view->node->LocalPos() + Vec3{view->node->Size().x / 2, 0, 0});
	IntrusionMarks::UpdateIntrusionMark();
}

}
