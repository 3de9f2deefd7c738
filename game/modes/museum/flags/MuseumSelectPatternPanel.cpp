/*
 * Lists the patterns that suit a flag and passes the chosen one to the callback given to Init. A
 * click on an owned pattern just moves the mark; the choice counts when "Button" confirms it, and
 * "Ret" leaves without a call. Init must run before that, since it sets both the callback and the
 * first choice.
 */
#include "game/modes/museum/flags/MuseumSelectPatternPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/museum_flag_pattern.h"
#include "tables/rank_list_def.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumSelectPatternPanel)
SCREEN(MuseumSelectPatternPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"Button", Screen::Free}})

void MuseumSelectPatternPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Button", [this] {
		// Reports first and closes afterwards, while the callback and the choice surely still
		// exist.
		callback(currentClick);
		LoadPanel::ClosePanel(node);
	});
}

void MuseumSelectPatternPanel::Init(const MuseumFlag &flag, std::function<void(int pattern)> callback) {
	this->callback = std::move(callback);
	currentClick = flag.selectPattern;
	NodeRef list = Find<Scroll>("Scroll View")->Content();
	// Clears the entries of an earlier Init, which would otherwise be listed twice.
	Util::RemoveChildren(list);
	for (const CSV::museum_flag_pattern &row : CSV::museum_flag_pattern::ms_table) {
		// A show_flag_type of 0 suits each flag; other values name the one type that may use the
		// pattern.
		if (row.show_flag_type() != 0 && row.show_flag_type() != flag.flagType) continue;
		NodeRef item = Util::CloneObj(At("Item"), list);
		// The name carries the pattern's id, by which Mark finds the chosen entry.
		item->name = AsText(row.id());
		item->Find<Image>("Image")->sprite = LoadSprite::GetMuseumIcon("PatternIcon_" + AsText(row.id()));
		item->At("Unlock")->Show(!MuseumFlags::HasPattern(row.id()));
		item->Find<Button>("")->click.Set([this, id = row.id()] { OnClickItem(id); });
	}
	Mark();
}

void MuseumSelectPatternPanel::Mark() {
	for (const NodeRef &item : Find<Scroll>("Scroll View")->Content()->Children())
		item->Find<Image>("")->sprite =
		    LoadSprite::GetCommen(item->name == AsText(currentClick) ? "BuildBG_2" : "BuildBG_1");
}

/// A pattern that the player does not have tells how to get it.
void MuseumSelectPatternPanel::OnClickItem(int id) {
	enum Condition { Elsewhere = 4, RankReached = 5 };
	if (MuseumFlags::HasPattern(id)) {
		currentClick = id;
		return Mark();
	}
	auto &row = *CSV::museum_flag_pattern::Find(id);
	std::string hint = DescFormat::GetDesc(row.unlock_hint());
	CSV::Ints types = row.unlock_type();
	// Searches the local copy, so that the position below is measured within one and the same
	// list.
	auto rank = std::ranges::find(types, int(RankReached));
	if (hint.empty() || types.empty()) return;
	if (types[0] == Elsewhere) return Toast(hint);
	if (rank == types.end()) return;
	// The parameter lists run parallel to the types: with types 3 and 5 the rank condition is at
	// 1, so its list, place and third parameter are read at index 1.
	int at = int(std::ranges::distance(types.begin(), rank));
	auto &lists = CSV::rank_list_def::ms_table;
	auto list = std::ranges::find(lists, row.unlock_para1()[at], &CSV::rank_list_def::rank_list_id);
	int best = row.unlock_para2()[at];
	Toast(Format(hint, list == lists.end() ? "" : DescFormat::GetDesc(list->name()), best, row.unlock_para3()[at],
	             GameInfoData::Me->rankRecord->GetRankCount(row.unlock_para1()[at], best, true)));
}

}
