/*
 * Runs the jigsaw game: Begin lays out the pieces, the board reports each drop to Drop, and the
 * glue button compares the result with the first list of the row. ThisJigsaw decides whether all
 * of them work on the record of the map or on one that dies with the panel. TimedGame holds the
 * callbacks and the clock.
 */
#include "game/modes/exploration/OutMapJigsawPanel.h"

#include "game/app/text/DescFormat.h"
#include "game/items/readers/Reading.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/Toast.h"
#include "game/world/places/doors/JigsawBoard.h"
#include "game/world/places/doors/JigsawRiddle.h"
#include "tables/map_chips.h"

#include <algorithm>

namespace NewMap_2 {

COMPONENT_NAME(OutMapJigsawPanel)

enum : int { NotRightYet = 869, HelpTakeBack = 9601, WhatItIsFor = 2682 };

void OutMapJigsawPanel::Created() {
	OnClick("Ret", &OutMapJigsawPanel::AskToLeave);
	OnClick("GluingBtn", &OutMapJigsawPanel::OnClickGluingBtn);
	OnClick("HintBtn", [this] { At("HintUI")->Show(true); });
	OnClick("HintUI/True", [this] { At("HintUI")->Show(false); });
	SetText("HintUI/Desc", Reading::Lines({WhatItIsFor, HelpTakeBack}));
}

void OutMapJigsawPanel::Init(int id, Action finishCallback, JigsawType jigsawType, Action onCloseCallback,
                             int limitTime) {
	this->jigsawType = jigsawType;
	map_Chips = CSV::map_chips::Get(id);
	// This takes its own copy of onCloseCallback, which is moved away right afterwards. A jigsaw
	// of the map runs both callbacks when it is solved, the other kind only the first.
	auto won = [finish = std::move(finishCallback), close = onCloseCallback, jigsawType] {
		if (finish) finish();
		if (close && jigsawType == JigsawType::新副本) close();
	};
	Await(won, limitTime, std::move(onCloseCallback));
	// Await comes before this test, so that Leave finds the callbacks set.
	if (!map_Chips) return Leave();
	SetText("Title", DescFormat::GetDesc(map_Chips->title()));
	Begin();
	node->Add<JigsawBoard>()->Init({[this]() -> const JigsawInfo & { return ThisJigsaw(); }, JigsawRiddle::SlotCentre,
	                                [this](int source, int index, Vec2 place) { Drop(source, index, place); }});
	StartClock("Time");
}

JigsawInfo &OutMapJigsawPanel::ThisJigsaw() {
	return jigsawType == JigsawType::新副本 ? OutMapSystem::Instance->jigsawInfo : ownJigsaw;
}

/// The second jigsaw is kept with its map, as long as it can be solved.
void OutMapJigsawPanel::Begin() {
	constexpr int Kept = 2;
	std::vector<int> pieces;
	// The first list is the solution, the other two hold the extra pieces. Zeros are gaps and are
	// left out.
	for (auto list : {map_Chips->map_chips_id1(), map_Chips->map_chips_id2(), map_Chips->map_chips_id3()})
		std::ranges::copy_if(list, std::back_inserter(pieces), [](int piece) { return piece != 0; });
	JigsawInfo &jigsaw = ThisJigsaw();
	auto isOffered = [&](int piece) { return std::ranges::find(jigsaw.DebrisList, piece) != jigsaw.DebrisList.end(); };
	// Progress stays while each piece of the solution is still on offer; otherwise the board is
	// emptied and the pieces are shuffled anew.
	if (map_Chips->id() == Kept && std::ranges::all_of(map_Chips->map_chips_id1(), isOffered)) return;
	jigsaw.JigsawSchedule = {};
	OutMapUtil::RandomSort(pieces);
	jigsaw.DebrisList = pieces;
}

// The place is the index within whichever list holds the piece, so an extra piece can claim the
// same slot as a right one.
int OutMapJigsawPanel::PlaceOf(int piece) const {
	for (auto list : {map_Chips->map_chips_id1(), map_Chips->map_chips_id2(), map_Chips->map_chips_id3()})
		for (int place = 0; place < list.size(); place++)
			if (list[place] == piece) return place;
	return -1;
}

void OutMapJigsawPanel::Drop(int source, int index, Vec2 place) {
	constexpr float Snaps = 127, Stays = 50;
	JigsawInfo &jigsaw = ThisJigsaw();
	bool isFromList = source == JigsawRiddle::FromList;
	// The cast turns a negative index into a huge one, so one comparison catches both ends; the
	// same goes for a slot of -1 below.
	if (size_t(index) >= (isFromList ? jigsaw.DebrisList.size() : jigsaw.JigsawSchedule.size())) return;
	int slot = isFromList ? PlaceOf(jigsaw.DebrisList[size_t(index)]) : index;
	if (size_t(slot) >= jigsaw.JigsawSchedule.size()) return;
	float away = Distance(JigsawRiddle::SlotCentre(slot), place);
	// A piece from the list lands only within 127 of its own slot and replaces what lay there. One
	// from the board stays when moved less than 50, else its slot becomes 0. DebrisList itself
	// does not change.
	if (isFromList && away < Snaps) jigsaw.JigsawSchedule[size_t(slot)] = jigsaw.DebrisList[size_t(index)];
	if (!isFromList && away >= Stays) jigsaw.JigsawSchedule[size_t(slot)] = 0;
}

void OutMapJigsawPanel::OnClickGluingBtn() {
	if (!map_Chips) return LoadPanel::ClosePanel(node);
	if (!std::ranges::equal(ThisJigsaw().JigsawSchedule, map_Chips->map_chips_id1())) return Toast(NotRightYet);
	// Won runs while the panel is still open.
	Won();
	LoadPanel::ClosePanel(node);
}

} // namespace NewMap_2
