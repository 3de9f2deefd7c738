/*
 * Shows one piece and offers to wear it, take it off, or make it grow. The public ways in all lead
 * through Show, which stores the mode, piece and place that the button handlers later rely on.
 * Putting on a piece whose kind is already worn takes a detour through HintUI, and the exchange
 * waits for the answer there. Growing is left to two other panels, which receive the same piece.
 * While the tutorial runs, a refusal to grow also moves it on.
 */
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipInfoPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipAddStarPanel.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipLvUpPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipListPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuideRange.h"
#include "tables/forever_equipment_def.h"

COMPONENT_NAME(ForeverEquipInfoPanel)
SCREEN(ForeverEquipInfoPanel, .taps = Screen::Guided)

static constexpr const char *Content = "Scroll View/Viewport/Content";

void ForeverEquipInfoPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Replace", [this] { OnClickUnloadsBtn(); });
	OnClick("AddStarBtn", [this] { OnClickAddStarBtn(); });
	OnClick("LvUpBtn", [this] { OnClickLvUpBtn(); });
	OnClick("Guide", [this] { At("Guide")->Show(false); });
	OnClick("HintUI/True", [this] { OnClickHintTrueBtn(); });
	OnClick("HintUI/False", [this] { At("HintUI")->Show(false); });
	At("HintUI")->Show(false);
	At("Guide")->Show(bool(GuidePanel::Me)); // it lies over the description
}

void ForeverEquipInfoPanel::InitRaicEquip(int index) { Show(Worn, ForeverEquipment::Worn(index), index); }
void ForeverEquipInfoPanel::InitBagEquip(const PieceBag::Piece &equip, int index) { Show(ToPutOn, equip, index); }
void ForeverEquipInfoPanel::InitAllBagEquip(const PieceBag::Piece &equip) { Show(ToLookAt, equip, EquitRailIndex); }
// Passing the current mode and place back in keeps both, so just the piece changes.
void ForeverEquipInfoPanel::InitBagEquip(const PieceBag::Piece &equip) { Show(IntoType, equip, EquitRailIndex); }

void ForeverEquipInfoPanel::Show(Mode mode, const PieceBag::Piece &piece, int place) {
	// An empty piece, such as that of a place where nothing is worn, closes the panel before a
	// member is touched.
	if (!piece) return LoadPanel::ClosePanel(node);
	IntoType = mode;
	foreverEquipInfo = piece;
	EquitRailIndex = place;
	Init();
}

// Reads the stored piece without a check, so Show must have accepted one before this is called.
void ForeverEquipInfoPanel::Init() {
	enum { LevelUp = 1869, Score = 1909 };
	const ForeverEquipInfo &piece = *foreverEquipInfo;
	auto *row = CSV::forever_equipment_def::Get(piece.ID);
	if (!row) return;
	SetText("Title", DescFormat::GetDesc(row->name()));
	SetText("Scoring", Word(Score) + ForeverEquipment::GetScoringDesc(ForeverEquipment::GetEquipScoring(piece)));
	At("Replace")->Show(IntoType != ToLookAt);
	SetText("Replace/Text", Word(IntoType == Worn ? Words::TakeOff : Words::PutOn));
	PieceViews::ShowTop(*node, piece);
	bool isGrade = PieceGrowth::GetEventType(piece) == PieceGrowth::装备升阶;
	SetText("LvUpBtn/Text", Word(isGrade ? Words::Breakthrough : LevelUp));
	bool canHaveStars = piece.AddStar < ForeverEquipment::MostStars;
	ShowAsReady(At("AddStarBtn"), canHaveStars);
	ShowAsReady(At("LvUpBtn"), canHaveStars || PieceViews::GrowthHint(piece).empty());
	SetText(std::string(Content) + "/StaticDesc", DescFormat::GetDesc(row->desc()));

	PieceViews::Totals totals;
	PieceViews::AddTo(totals, piece);
	PieceViews::ShowLines(At(Content)->At("Equip"), At("AttribItem"), PieceViews::Lines(totals));
	std::vector<std::string> elements;
	// Ids of 0 are skipped. The number behind each name is the star count, so a piece with 3 stars
	// and elements 2 and 4 gets two lines that both end in " + 3".
	for (int element : row->element_ids())
		if (element > 0) elements.push_back(ForeverEquipment::GetElementName(element) + " + " + AsText(piece.AddStar));
	PieceViews::ShowLines(At(Content)->At("Element"), At("AttribItem"), elements);
}

// On and off

void ForeverEquipInfoPanel::OnClickUnloadsBtn() {
	constexpr int IsOn = 1906;
	if (IntoType == Worn) {
		ForeverEquipment::TakeOff(EquitRailIndex);
	} else {
		// With a piece of the same ID worn, nothing is put on yet. The list closes, but this panel
		// stays open because its HintUI asks the question and the answer still needs the stored
		// piece and place.
		if (auto worn = ForeverEquipment::Worn(ForeverEquipment::GetSameIDEquipRaic(foreverEquipInfo->ID))) {
			if (ForeverEquipListPanel::Me) LoadPanel::ClosePanel(ForeverEquipListPanel::Me->node);
			return InitHintUI(*worn);
		}
		ForeverEquipment::Wear(*foreverEquipInfo, EquitRailIndex);
		Toast(IsOn);
	}
	LoadPanel::ClosePanel(node);
	// The list lies behind this panel if the piece was chosen there. Closing both leads back to
	// where the choice began.
	if (ForeverEquipListPanel::Me) LoadPanel::ClosePanel(ForeverEquipListPanel::Me->node);
}

/// Asks before a piece takes the place of another of its kind, and says what speaks for that one.
void ForeverEquipInfoPanel::InitHintUI(const ForeverEquipInfo &worn) {
	// The names after Beware count on from it: MoreStars is 1964, HigherLevel 1965 and Both 1966.
	enum { Beware = 1963, MoreStars, HigherLevel, Both };
	bool hasStars = worn.AddStar > foreverEquipInfo->AddStar, isHigher = worn.Lv > foreverEquipInfo->Lv;
	// A worn piece with 3 stars at level 10 against a new one with 2 stars at level 12 gives
	// MoreStars. If the worn one is ahead in neither, this falls to HigherLevel, but the next line
	// then shows an empty hint and ignores it.
	int reason = hasStars && isHigher ? Both : hasStars ? MoreStars : HigherLevel;
	SetText("HintUI/Hint", hasStars || isHigher ? Format(Word(Beware), Word(reason)) : "");
	At("HintUI")->Show(true);
}

// Wears the piece without testing for its kind again, since the player has just agreed. The list
// was closed before the question came up.
void ForeverEquipInfoPanel::OnClickHintTrueBtn() {
	constexpr int Exchanged = 1970;
	ForeverEquipment::Wear(*foreverEquipInfo, EquitRailIndex);
	Toast(Exchanged);
	LoadPanel::ClosePanel(node);
}

// Growing

void ForeverEquipInfoPanel::Refuse(const std::string &reason) {
	constexpr int First = 400;
	// A reference, so the increment changes the recorded progress itself. Steps before 400 stay as
	// they are, and so does the last one, which keeps the tutorial from running past its end.
	int &step = WorldRecords::Progress().GuideID;
	if (step >= First && step < GuideRange::For(First).last) step++;
	Toast(reason);
}

void ForeverEquipInfoPanel::OnClickAddStarBtn() {
	if (!foreverEquipInfo) return;
	if (foreverEquipInfo->AddStar >= ForeverEquipment::MostStars) return Refuse(Word(PieceViews::HasAllStars));
	if (auto panel = Open<ForeverEquipAddStarPanel>()) panel->Init(foreverEquipInfo);
}

void ForeverEquipInfoPanel::OnClickLvUpBtn() {
	if (!foreverEquipInfo) return;
	// An empty hint means that the piece can grow. Otherwise the same text that blocks the way is
	// shown as the reason.
	std::string hint = PieceViews::GrowthHint(*foreverEquipInfo);
	if (!hint.empty()) return Refuse(hint);
	if (auto panel = Open<ForeverEquipLvUpPanel>()) panel->Init(foreverEquipInfo);
}

// Answers for the steps that ForeverEquipMainPanel's table assigns to this panel; other steps get
// the position of an empty node.
Vec3 ForeverEquipInfoPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case 403: return PositionOf(node->Child("Guide"));
	case 404: return PositionOf(node->Child("LvUpBtn"));
	case 406: return PositionOf(node->Child("AddStarBtn"));
	case 408: return PositionOf(node->Child("Replace"));
	default: return PositionOf({});
	}
}
