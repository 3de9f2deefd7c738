/*
 * Fills a scroll list with the levels of one map and handles taps on them. Show clears the list
 * and adds a row per level until it meets the first one still to be won. Each row's node is named
 * after its level id, and ShowLock, Mark, ScrollTo and the tap handler find rows or levels by that
 * name alone. A tap on a locked level first tries to pay for it. It then ends either in the unlock
 * panel or in the `chosen` callback, which has to be set before the first tap.
 */
#include "game/home/invasion/levels/LevelList.h"

#include "engine/base/Texts.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/levels/InvasionUnLockPanel.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/costs/ItemList.h"
#include "game/items/costs/UnlockTerms.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/world/WorldRecords.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"

#include <algorithm>

COMPONENT_NAME(LevelList)

namespace {
enum { LevelIsOpen = 1716, Fight = 1778, Spent = 9961 };
} // namespace

void LevelList::Created() {
	entries = At("Scroll View/Viewport/Content");
	Uncovered::screens->Add(*this, [this] { // a level can be unlocked in a screen above
		// Only the words and locks of rows already listed are renewed; rows for further levels
		// appear with the next Show.
		for (const NodeRef &item : entries->Children()) ShowLock(item);
	});
}

/// Whether a level is of that group, and of the festival that is on.
static bool IsListed(const CSV::animal_attack_level *level, LevelList::Group group, int holiday) {
	// The holiday matters to Festive alone; an ordinary level passes whatever its show_type_para
	// holds. A null level is never listed.
	return level && level->show_type() == group && (group == LevelList::Ordinary || level->show_type_para() == holiday);
}

bool LevelList::HasFestive(int MapID, int holiday) {
	auto *map = CSV::animal_attack_map::Find(MapID);
	return map && std::ranges::any_of(map->level_id(), [=](int id) {
		       return IsListed(CSV::animal_attack_level::Get(id), Festive, holiday);
	       });
}

// Walks the levels in table order and stops after the first that is locked or has no stars. With 3
// stars on the first level, 1 on the second and none on the third, rows one to three are added and
// a fourth is not. The result is the third level if it is open, otherwise the second.
int LevelList::Show(int MapID, Group group, int holiday) {
	entries = At("Scroll View/Viewport/Content");
	Util::RemoveChildren(entries);
	int lastOpen = 0;
	if (auto *map = CSV::animal_attack_map::Find(MapID))
		for (int id : map->level_id()) {
			// Levels of the other group are passed over without ending the walk.
			if (!IsListed(CSV::animal_attack_level::Get(id), group, holiday)) continue;
			AddItem(id);
			if (!HomeInvasionModule::IsLevelOpen(id)) break;
			lastOpen = id;
			if (HomeInvasionModule::LvMaxStar(id) == 0) break;
		}
	return lastOpen;
}

// Lv must exist in the level table, as the row is dereferenced unchecked; Show makes sure of it
// through IsListed.
void LevelList::AddItem(int Lv) {
	constexpr Color Marks[] = {Color::Hex(0x3C3434), Color::Hex(0x173A5D), Color::Hex(0x5D1717)};
	auto &level = *CSV::animal_attack_level::Find(Lv);
	bool isOpen = HomeInvasionModule::IsLevelOpen(Lv);
	NodeRef item = Util::CloneObj(At("Item"), entries);
	item->name = AsText(Lv);
	item->Find<Text>("Name")->text = InvasionTexts::LevelName(Lv);
	int stars = isOpen ? HomeInvasionModule::LvMaxStar(Lv) : 0;
	InvasionTexts::ShowMarks(item->At("Star"), stars);
	item->At("Star")->Show(stars > 0); // the name stands in the middle without them
	ShowLock(item);
	// Marks 1 to 3 pick a colour by index; with another value the tag keeps the colour of the
	// template.
	if (level.level_mark() >= 1 && level.level_mark() <= 3)
		item->Find<Image>("Tag")->color = Marks[level.level_mark() - 1];
	item->Get<Button>()->click.Add([this, Lv] { OnClickLvItem(Lv); });
}

// The word depends on both level and map, the lock on the level alone. An open level of a closed
// map therefore reads as locked but shows no lock.
void LevelList::ShowLock(const NodeRef &item) const {
	auto &level = *CSV::animal_attack_level::Find(ToInt(item->name));
	bool isOpen = HomeInvasionModule::IsLevelOpen(level.id());
	bool canStart = isOpen && HomeInvasionModule::IsMapOpen(level.map_id());
	item->Find<Text>("Text")->text = Word(canStart ? Fight : Words::Locked);
	item->At("Lock")->Show(!isOpen);
	item->At("Lock/Image")->Show(!isOpen && UnlockTerms(level).IsCanUnLock());
}

// A level that is not in the list takes the highlight off all rows.
void LevelList::Mark(int Lv) {
	for (const NodeRef &item : entries->Children())
		item->Get<Image>()->sprite =
		    LoadSprite::GetCommen(item->name == AsText(Lv) ? "InvasionLvBG_2" : "InvasionLvBG_1");
}

// The position runs from 1 at the top to 0 at the bottom: of five rows the third has order 2 and
// gives 1 - 2/4 = 0.5. Leaving early for order 0 also keeps a list of one row from dividing by
// zero.
void LevelList::ScrollTo(int Lv) {
	NodeRef item = entries->Child(AsText(Lv));
	if (!item || item->Order() == 0) return;
	Scene::Arrange();
	Find<Scroll>("Scroll View")->SetPosition({0, 1 - float(item->Order()) / float(entries->Count() - 1)});
}

void LevelList::Unlocked(int Lv) {
	WorldRecords::AddOnce(InvasionRecords::Invasion().UnLockLvList, Lv);
	Toast(Format(Word(LevelIsOpen), InvasionTexts::LevelName(Lv)));
}

void LevelList::OnClickLvItem(int Lv) {
	if (!HomeInvasionModule::IsLevelOpen(Lv)) {
		UnlockTerms terms(*CSV::animal_attack_level::Find(Lv));
		// Read before paying, so that the toast below can list what was spent.
		Costs price = terms.Price();
		// If paying fails, the panel shows the terms and `chosen` is not called.
		if (!terms.Pay()) {
			if (auto panel = Open<InvasionUnLockPanel>()) panel->InitLevel(Lv);
			return;
		}
		Unlocked(Lv);
		if (!price.empty()) Toast(Format(Word(Spent), Listed(price)));
		ShowLock(entries->At(AsText(Lv)));
	}
	chosen(Lv);
}
