/*
 * Shows what is worn and what it yields, and opens the panels for changing it. Created wires the
 * buttons, starts the tutorial if it is still due, and subscribes Init to ForeverEquipment's
 * changes, so the view follows whatever other panels do to the pieces. Init redraws places,
 * elements and bonds and then the sums on the right, where totals of all worn pieces are converted
 * into shares for the hero and the pets. The tutorial for the whole feature is set up here too,
 * including the table that says which panel answers for which step.
 */
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipMainPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/screens/FetterInfoPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipInfoPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipListPanel.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "tables/forever_equipment_attribute_def.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tables/forever_equipment_fetters_list.h"
#include "tables/role_attribute_def.h"

COMPONENT_NAME(ForeverEquipMainPanel)
SCREEN(ForeverEquipMainPanel, .taps = Screen::Guided)

void ForeverEquipMainPanel::Created() {
	ForeverEquipment::SORT();
	for (int place = 0; place < ForeverEquipment::Places; place++)
		OnClick("Left/List/" + AsText(place), [this, place] { OnClickEquipItem(place); });
	OnClick("Left/Help", [this] { OnClickHelp(); });
	OnClick("Left/FetterBtn", [] { Open<FetterInfoPanel>(); });
	OnClick("Left/RecyclingBtn", [] {
		if (auto list = Open<ForeverEquipListPanel>()) list->Init(-1, ForeverEquipListPanel::All);
	});
	OnClick("HelpUI/Ret", [this] { At("HelpUI")->Show(false); });
	OnClick("Guide", [this] { At("Guide")->Show(false); });
	OnClick("Ret", [this] { OnClose(); });
	At("HelpUI")->Show(false);
	ForeverEquipment::changed->Add(*this, [this] { Init(); });
	// Goes before the next line, which looks for a running tutorial to decide whether the Guide
	// node is shown.
	BeginGuide();
	At("Guide")->Show(bool(GuidePanel::Me));
	Init();
}

// Steps that only tell something have no target and leave early. For the rest each entry holds the
// first step, the last step and the panel concerned: 405 belongs to ForeverEquipLvUpPanel, while
// 410 falls into 409 to 412 and comes back to this panel.
static Vec3 GetForeverEquipPosition(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{401, 401, "ForeverEquipMainPanel"},
	                  {402, 402, "ForeverEquipListPanel"},
	                  {403, 404, "ForeverEquipInfoPanel"},
	                  {405, 405, "ForeverEquipLvUpPanel"},
	                  {406, 406, "ForeverEquipInfoPanel"},
	                  {407, 407, "ForeverEquipAddStarPanel"},
	                  {408, 408, "ForeverEquipInfoPanel"},
	                  {409, 412, "ForeverEquipMainPanel"},
	                  {413, 413, "ForeverEquipListPanel"},
	                  {414, 414, "ForeverEquipRecyclingPanel"}},
	                 GuideID, Origin);
}

// finish sets the flag that BeginGuide tests, whatever its argument says. resume just opens this
// panel, because Created then begins the tutorial again from the step that Resumed gives.
static const GuideRange::Of tutorial({
    .first = 400,
    .last = 414,
    .position = GetForeverEquipPosition,
    .finish = [](bool) { WorldRecords::Progress().IsFinishForeverEquipGuide = true; },
    .resume = [] { Open<ForeverEquipMainPanel>(); },
});

void ForeverEquipMainPanel::BeginGuide() {
	if (WorldRecords::Progress().IsFinishForeverEquipGuide) return;
	if (auto guide = GuidePanel::Begin(tutorial.Resumed())) guide->InitForeverEquipGuide();
}

void ForeverEquipMainPanel::Init() {
	for (int place = 0; place < ForeverEquipment::Places; place++) {
		// Empty if nothing is worn there, in which case the place shows the picture Null_0.
		auto piece = ForeverEquipment::Worn(place);
		Find<Image>("Left/List/" + AsText(place) + "/Image")->sprite =
		    piece ? PieceViews::IconOf(piece->ID, piece->AddStar) : LoadSprite::GetCommen("Null_0");
	}
	// Elements are numbered from 1, unlike the places above, which start at 0.
	for (int element = 1; element <= ForeverEquipment::Elements; element++)
		SetText("Left/Element/" + AsText(element), ForeverEquipment::GetElementName(element) + " + " +
		                                               AsText(ForeverEquipment::GetAllEquipElementNum(element)));
	ShowBonds();
	InitRight();
}

/// The active bonds, numbered, with what they need and do.
void ForeverEquipMainPanel::ShowBonds() {
	std::string text;
	int number = 0;
	for (const CSV::forever_equipment_fetters_list &list : CSV::forever_equipment_fetters_list::ms_table)
		for (int id : list.fetters_ids()) {
			if (!ForeverEquipment::BondIsActivate(id)) continue;
			// The break goes in front of each bond but the first, so the text has no blank line at
			// its end.
			if (number) text += "\n";
			text += AsText(++number) + Punctuation::Numbered() + DescFormat::GetDesc(list.name()) + "\n" +
			        ForeverEquipment::NeedsOf(id);
			for (auto line : CSV::forever_equipment_fetters_def::Get(id)->fetters_effect_desc())
				text += "\n" + DescFormat::GetDesc(line);
		}
	SetText("Right/Scroll View/Viewport/Content/Bonds/Desc", text.empty() ? Word(Words::None) : text);
}

void ForeverEquipMainPanel::InitRight() {
	enum Receivers { Hero = 1, Pets };
	PieceViews::Totals totals;
	// Summed over all worn pieces before anything is converted, so that small amounts from several
	// pieces can add up to a visible share.
	for (auto &[place, piece] : GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic)
		PieceViews::AddTo(totals, *piece);
	NodeRef content = At("Right/Scroll View/Viewport/Content"), line = At("Right/AttribItem");
	PieceViews::ShowLines(content->At("Equip"), line, PieceViews::Lines(totals));
	PieceViews::ShowLines(content->At("Hero"), line, Shares(totals, Hero));
	PieceViews::ShowLines(content->At("Pet"), line, Shares(totals, Pets));
}

/// What the hero or his pets receive of the worn pieces; less than 1 is not worth a line.
std::vector<std::string> ForeverEquipMainPanel::Shares(const PieceViews::Totals &totals, int target) const {
	PieceViews::Totals shares;
	// A receptor of 0 serves both sides, others just the target with that number. Each attribute
	// id goes with the rate at the same index, and an id of 0 is an unused slot. A total of 50 at
	// a rate of 0.5 adds 25.
	for (auto [id, total] : totals) {
		auto *row = CSV::forever_equipment_attribute_def::Get(id);
		if (!row || (row->receptor() != 0 && row->receptor() != target)) continue;
		for (int i = 0; i < row->attribute_id().size(); i++)
			if (int attribute = row->attribute_id()[i])
				PieceViews::AddTo(shares, attribute, total * row->attribute_transform_rate()[i]);
	}
	std::vector<std::string> lines;
	// Fractions are cut off after adding up: shares of 0.6 and 0.7 for one attribute make 1.3 and
	// show as +1, whereas 0.6 alone gives no line.
	for (auto [id, share] : shares)
		if (auto *row = share >= 1 ? CSV::role_attribute_def::Get(id) : nullptr)
			lines.push_back(DescFormat::GetDesc(row->attribute_name()) + "+" + AsText(Truncate(share)));
	return lines;
}

void ForeverEquipMainPanel::OnClickEquipItem(int place) {
	// A filled place opens its piece; an empty one opens the bag, which needs the place to know
	// where the choice goes.
	if (ForeverEquipment::Worn(place)) {
		if (auto info = Open<ForeverEquipInfoPanel>()) info->InitRaicEquip(place);
	} else if (auto list = Open<ForeverEquipListPanel>()) {
		list->Init(place, ForeverEquipListPanel::ForAPlace);
	}
}

void ForeverEquipMainPanel::OnClickHelp() {
	std::string text;
	for (const CSV::forever_equipment_attribute_def &row : CSV::forever_equipment_attribute_def::ms_table)
		text += DescFormat::GetDesc(row.name()) + Word(Words::Colon) + DescFormat::GetDesc(row.desc()) + "\n";
	SetText("HelpUI/Scroll View/Viewport/Content/Desc3", text);
	At("HelpUI")->Show(true);
}

void ForeverEquipMainPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// The character sheet may lie behind this panel. If it is there, its figures and red hint are
	// brought up to date with the gear.
	if (!PlayerInfoPanel::Me) return;
	PlayerInfoPanel::Me->ResetInfo();
	PlayerInfoPanel::Me->SetForevementRedHint();
}

Vec3 ForeverEquipMainPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case 401: return PositionOf(node->Child("Left/List/0"));
	// Asking for this position also shows the Guide node again, since a tap may have hidden it
	// earlier and the step needs it on screen.
	case 409: {
		NodeRef guide = node->Child("Guide");
		if (guide) guide->Show(true);
		return PositionOf(guide);
	}
	case 410: return PositionOf(node->Child("Left/Help"));
	// This button lies in HelpUI, which the tap asked for at step 410 has opened.
	case 411: return PositionOf(node->Child("HelpUI/Ret"));
	case 412: return PositionOf(node->Child("Left/RecyclingBtn"));
	default: return PositionOf({});
	}
}
