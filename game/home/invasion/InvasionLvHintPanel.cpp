/*
 * Fills the four pages of the level hint dialog, and the shorter help dialog. Init stores the
 * level and wires the tabs, then InitMain shows one page, hides the others and calls what fills
 * it. The page last shown is remembered, so that a delivered purchase can draw it anew. Talents
 * and advice are static, which lets the help dialog use them without a hint dialog being open.
 */
#include "game/home/invasion/InvasionLvHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/LevelAssists.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/animal_attack_device.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/animal_attack_monster_talent_effect.h"
#include "tables/monster_def.h"
#include "tables/system_mall_function_def.h"

#include <algorithm>
#include <map>

COMPONENT_NAME(InvasionLvHintPanel)
COMPONENT_NAME(InvasionHelpPanel)

namespace {

// Small is the first of three words in a row, picked by body type: 1 gives 1822, 2 gives 1823 and
// 3 gives 1824.
enum { HaveIt = 482, HowToHold = 1815, Small = 1822, WhatToExpect = 1980, HowToHoldWithoutWalls = 18261 };

/// The first of each picture.
std::vector<const CSV::monster_def *> KindsOf(int Lv) {
	// Keeps the order of the level's sequence. An unknown level leaves the list empty.
	std::vector<const CSV::monster_def *> kinds;
	if (auto *level = CSV::animal_attack_level::Find(Lv))
		for (int id : level->monster_seq()) {
			// Both rows are required here, because ShowMonsters dereferences the second one
			// without a test.
			auto *kind = CSV::monster_def::Get(id);
			if (kind && CSV::animal_attack_monster_else::Get(id) &&
			    std::ranges::count(kinds, kind->res_id(), &CSV::monster_def::res_id) == 0)
				kinds.push_back(kind);
		}
	return kinds;
}

} // namespace

void InvasionLvHintPanel::Created() {
	InvasionDialog::Created();
	// A delivery can change what the goods' button says, so the page on view is filled again.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { InitMain(shownPage); });
}

void InvasionLvHintPanel::Init(int lv, int type) {
	ThisLV = lv;
	// Tabs count from 1 but their pages from 2: Talents is Tag/1, Stars Tag/2 and Waiting Tag/3.
	// The page is captured by value, as the tap comes long after the loop.
	for (int page : {Talents, Stars, Waiting}) OnClick(Format("Tag/{0}", page - 1), [this, page] { InitMain(page); });
	InitMain(type);
}

void InvasionLvHintPanel::InitMain(int page) {
	shownPage = page;
	// Page nodes are named by their numbers, 1 to 4. Monsters has no tab and must skip the lookup,
	// which would otherwise ask for Tag/0.
	for (int other = Monsters; other <= Waiting; other++) {
		At(AsText(other))->Show(other == page);
		if (other != Monsters)
			Find<Image>(Format("Tag/{0}", other - 1))->sprite =
			    LoadSprite::GetCommen(other == page ? "TagBG_2" : "TagBG_1");
	}
	At("Tag")->Show(page != Monsters);
	SetText("Title", page == Monsters ? InvasionTexts::LevelName(ThisLV) + Word(WhatToExpect) : Word(Words::Help));
	NodeRef view = node->Child(AsText(page) + "/Viewport/Content");
	if (page == Monsters) ShowMonsters(*view);
	if (page == Talents) ShowTalents(view->At("TalentInfo"));
	if (page == Stars) {
		view->Find<Text>("DefendWay")->text = Advice(ThisLV);
		ShowGoods(*view, HomeInvasionModule::DoubleDrops);
	}
	if (page == Waiting) ShowGoods(*view, HomeInvasionModule::HalfTheWait);
}

void InvasionLvHintPanel::ShowMonsters(Node &view) const {
	std::vector<std::string> attacks, sizes;
	// Ordered by body type, so the size lines come out ascending whatever the order of the
	// monsters.
	std::map<int, std::vector<std::string>> bySize;
	for (auto *kind : KindsOf(ThisLV)) {
		auto &habits = *CSV::animal_attack_monster_else::Find(kind->id());
		std::string name = DescFormat::GetDesc(kind->monster_name());
		std::vector<std::string> goals;
		// The building behind an attack type is looked up for this level. A type without a device
		// row adds no name, but the monster keeps its line.
		for (int type : habits.monster_attack_seq())
			if (auto *device = CSV::animal_attack_device::Find(HomeInvasionModule::GetBuildIDInTabByType(type, ThisLV)))
				goals.push_back(DescFormat::GetDesc(device->name()));
		attacks.push_back(name + Word(Words::Colon) + Join(goals, Punctuation::Also()));
		bySize[habits.body_type()].push_back(name);
	}
	// Other body types have no word here, so such a monster appears among the attacks only.
	for (auto &[size, names] : bySize)
		if (size >= 1 && size <= 3) sizes.push_back(Word(Small + size - 1) + Join(names, Punctuation::Also()));
	view.Find<Text>("AttDesc")->text = Join(attacks, "\n");
	view.Find<Text>("MonsteSize")->text = Join(sizes, "\n");
	std::string beware = LevelAssists(ThisLV).Text();
	view.Find<Text>("DefendWay")->text = Advice(ThisLV) + (beware.empty() ? "" : "\n" + InRed(beware));
}

std::string InvasionLvHintPanel::Advice(int lv) {
	// Walls count as holding unless the level's assists list them among the passable buildings.
	bool doWallsHold = !Util::ArrayContain(LevelAssists(lv).buildings.passable, int(BuildingType::Wall));
	return Word(doWallsHold ? HowToHold : HowToHoldWithoutWalls);
}

void InvasionLvHintPanel::ShowTalents(NodeRef block) {
	for (auto &effect : CSV::animal_attack_monster_talent_effect::ms_table) {
		// Items are named by effect id, so a child of that name has been drawn before. Without
		// this test a second visit to the tab would clone the whole list again.
		if (block->Child(AsText(effect.id()))) continue;
		NodeRef item = Util::CloneObj(block->At("Item"), block);
		item->name = AsText(effect.id());
		item->Find<Image>("Image")->sprite = LoadSprite::GetHomeEffectIcon(effect.id());
		item->Find<Text>("Title")->text = DescFormat::GetDesc(effect.name());
		item->Find<Text>("Desc")->text = DescFormat::GetDesc(effect.desc());
	}
}

/// Left out while the shop does not have them.
void InvasionLvHintPanel::ShowGoods(Node &view, int goods) {
	constexpr int Functions = 2, HomePage = 3;
	auto *row = CSV::system_mall_function_def::Find(goods);
	view.At("T5")->Show(row);
	if (!row) return;
	auto isBought = [goods] { return HomeInvasionModule::IsBought(HomeInvasionModule::Goods(goods)); };
	view.Find<Text>("T5/T1")->text = DescFormat::GetDesc(row->name());
	view.Find<Text>("T5/ShopBtn/Text")->text = Word(isBought() ? HaveIt : Words::ToTheShop);
	view.Find<Button>("T5/ShopBtn")->usable = !isBought();
	// Captures the goods by value, since the click outlives this call.
	view.Find<Button>("T5/ShopBtn")->click.Set([=] {
		if (auto shop = Open<ShopPanel>()) shop->Init(Functions, HomePage, goods);
	});
}

void InvasionHelpPanel::FirstFrame() {
	NodeRef content = At("Scroll View/Viewport/Content");
	InvasionLvHintPanel::ShowTalents(content->At("TalentInfo"));
	content->Find<Text>("DefendWay")->text = InvasionLvHintPanel::Advice(InvasionRecords::Invasion().Lv);
}
