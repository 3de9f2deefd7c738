/*
 * Turns pieces and their attributes into icons, texts and list entries, and keeps no state of its
 * own. For a summary, AddTo gathers attribute values into Totals, piece by piece, Lines makes a
 * text of each total, and ShowLines puts these under a section's List node. ShowTop fills the head
 * of a panel for a single piece.
 */
#include "game/modes/forever_equipment/pieces/PieceViews.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/modes/forever_equipment/pieces/PieceValues.h"
#include "tables/forever_equipment_attribute_def.h"
#include "tables/forever_equipment_def.h"

#include <algorithm>
#include <cmath>

namespace PieceViews {

const Sprite *IconOf(int ID, int star) { return LoadSprite::GetMaterialSprite(PropType::ForeverEquipment, ID, star); }

std::string LevelOf(int Advance, int Lv) {
	constexpr int GradeAndLevel = 1874;
	return Format(Word(GradeAndLevel), Advance, Lv);
}

std::string LineOf(const ForeverEquipInfo &piece, int count) {
	std::string name = PropModule::GetPropName(PropType::ForeverEquipment, piece.ID);
	std::string line =
	    Format("{0} · {1} · {2}", name, PieceValues::GetQualityName(piece.AddStar), LevelOf(piece.Advance, piece.Lv));
	// The number is added from two pieces on; a count of 1 or less gives the bare line.
	return count > 1 ? line + " " + Word(Words::Times) + AsText(count) : line;
}

static std::string NameOfAttribute(int AttribID) {
	auto *row = CSV::forever_equipment_attribute_def::Get(AttribID);
	return row ? DescFormat::GetDesc(row->name()) : "";
}

// Rounds to two decimals, so 12.346 reads 12.35, whereas Lines cuts the fraction off.
std::string AttributeLine(int AttribID, float value) {
	return NameOfAttribute(AttribID) + " + " + AsText(std::round(value * 100) / 100);
}

std::string GrowthHint(const ForeverEquipInfo &piece) {
	enum { StarFirst = 1866 };
	// A hint appears only when neither a level nor a grade is next. Below the highest star count
	// it tells the player to add a star first, at the highest that all is done.
	if (PieceGrowth::GetEventType(piece) != PieceGrowth::无) return "";
	return Word(piece.AddStar >= PieceValues::MostStars ? Words::AllAtHighest : StarFirst);
}

void ShowTop(Node &panel, const ForeverEquipInfo &piece) {
	enum { Quality = 1865, Level = 1875 };
	panel.Find<Image>("Icon")->sprite = IconOf(piece.ID, piece.AddStar);
	panel.Find<Text>("Icon/Name")->text = Word(Quality) + PieceValues::GetQualityName(piece.AddStar);
	panel.Find<Text>("Icon/Lv")->text = Word(Level) + LevelOf(piece.Advance, piece.Lv);
	panel.Find<Text>("Icon/Hint")->text = GrowthHint(piece);
}

// The search is linear to keep the order in which the ids first came, which is also the order of
// the lines shown.
void AddTo(Totals &totals, int id, float value) {
	auto found = std::ranges::find(totals, id, &Totals::value_type::first);
	if (found == totals.end())
		totals.emplace_back(id, value);
	else
		found->second += value;
}

// Calling this for several pieces with the same Totals sums them: 30 from one and 20 from another
// make one entry of 50. A piece without a row adds nothing.
void AddTo(Totals &totals, const ForeverEquipInfo &piece) {
	auto *row = CSV::forever_equipment_def::Find(piece.ID);
	if (!row) return;
	for (int id : row->equipment_attribute_ids())
		if (id > 0) AddTo(totals, id, PieceValues::GetEquipAttrib(piece, id));
}

std::vector<std::string> Lines(const Totals &totals) {
	std::vector<std::string> lines;
	// Cuts after the summing, so fractions of single pieces still count: 1.5 and 1.5 show as 3.
	for (auto [id, value] : totals) lines.push_back(NameOfAttribute(id) + "+" + AsText(Truncate(value)));
	return lines;
}

void ShowLines(NodeRef section, NodeRef line, const std::vector<std::string> &lines) {
	NodeRef list = section->At("List");
	// The old lines go first, so repeated calls do not pile up. `line` is the pattern for the
	// clones and has to lie outside List, or it would be removed here as well.
	Util::RemoveChildren(list);
	for (auto &text : lines) Util::CloneObj(line, list)->Find<Text>("")->text = text;
	// The node has to be shown or hidden on each call, as the section may have been empty the last
	// time.
	section->At("Null")->Show(lines.empty());
	section->Find<Text>("Null")->text = Word(Words::None);
}

} // namespace PieceViews
