/*
 * Shows the skill tree and lets the player learn skills and raise them. A tap on a skill opens one
 * of two dialogs, depending on whether it is open already. Each dialog checks and pays, changes
 * the skill through HomeInvasionSkill and then calls SkillsChanged, which redraws the tree through
 * HomeSkillPanel::Me. InitTop stands apart from the list because the points and their limit can
 * change while the skills stay as they are.
 */
#include "game/home/invasion/skills/HomeSkillPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomeInvasionSkill.h"
#include "game/home/invasion/levels/InvasionUnLockPanel.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/skills/StoragePanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/items/costs/Costs.h"
#include "game/items/costs/UnlockTerms.h"
#include "game/items/currency/CurrencyExchangeModule.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/offers/gifts/CurrencyExchangePanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/animal_attack_skill.h"
#include "tables/animal_attack_storage_strength.h"

#include <algorithm>

COMPONENT_NAME(HomeSkillPanel)
COMPONENT_NAME(HomeSkillUnLockPanel)
COMPONENT_NAME(HomeSkillLvUpPanel)

namespace {
enum { Upgrade = 1063, Learnt = 1819, ParentsFirst = 5905, EnlargeFirst = 17745 };
} // namespace
static constexpr int Tabs = 2;

static std::string NameOf(const CSV::animal_attack_skill &skill) { return DescFormat::GetDesc(skill.skill_name()); }

/// What stands on the map gains its share of life when the screens above it have closed.
static void SkillsChanged() {
	// Without a tree on the screen there is nothing to redraw.
	if (HomeSkillPanel::Me) HomeSkillPanel::Me->Init();
}

// The tree

void HomeSkillPanel::Created() {
	InvasionDialog::Created();
	Uncovered::screens->Add(*this, [this] { InitTop(); }); // points were exchanged, or more of them fit in
	// Tabs count from 1 because the number is part of the layout's names: button "Tips/1" belongs
	// to page "1". The handler holds its own copy of the number, as the loop goes on.
	for (int tab = 1; tab <= Tabs; tab++)
		OnClick(Format("Tips/{0}", tab), [this, tab] {
			ClickTipsID = tab;
			InitSkillList();
		});
}

void HomeSkillPanel::Init() {
	InitTop();
	InitSkillList();
}

void HomeSkillPanel::InitTop() {
	auto *storage = CSV::animal_attack_storage_strength::Find(HomeInvasionModule::PointsStorage());
	// A map without a store of points hides the whole top, and the return below keeps the missing
	// row from being read.
	At("Top")->Show(storage);
	if (!storage) return;
	int type = storage->items_type_id(), id = storage->items_id();
	int held = BackpackModule::GetPropNum(type, id), limit = HomeInvasionModule::GetStorageLimit(storage->id());
	SetText("Top/Name", PropModule::GetPropName(type, id));
	SetText("Top/Num", Format("{0}/{1}", held, limit));
	Find<Image>("Top/Icon")->sprite = LoadSprite::GetMaterialSprite(type, id);
	// Holding 30 of 120 fills a quarter. A limit of 0 leaves the bar empty instead of dividing by
	// it.
	Find<Image>("Top/Slider")->fill.amount = limit > 0 ? float(held) / float(limit) : 0;
	OnClick("Top/Add", [storage] {
		if (auto panel = Open<StoragePanel>()) panel->Init(*storage);
	});
	// A tab id of 0 means that these points cannot be exchanged, so the button is hidden.
	At("Top/Exchange")->Show(CurrencyExchangeModule::GetTabID(type, id) != 0);
	OnClick("Top/Exchange", [row = CurrencyExchangeModule::GetTabID(type, id)] {
		if (auto exchange = Open<CurrencyExchangePanel>()) exchange->Init(row);
	});
}

void HomeSkillPanel::InitSkillList() {
	for (int tab = 1; tab <= Tabs; tab++) {
		At(AsText(tab))->Show(tab == ClickTipsID);
		Find<Image>(Format("Tips/{0}", tab))->sprite =
		    LoadSprite::GetCommen(tab == ClickTipsID ? "TagBG_2" : "TagBG_1");
	}
	// Only the chosen page is filled in; the other is filled when its tab is clicked. Children
	// whose names are not ids of skills are left as the layout has them.
	for (const NodeRef &item : At(AsText(ClickTipsID))->Children())
		if (auto *skill = CSV::animal_attack_skill::Find(ToInt(item->name))) ShowSkill(item, *skill);
}

void HomeSkillPanel::ShowSkill(NodeRef item, const CSV::animal_attack_skill &skill) {
	int level = HomeInvasionSkill::GetSkillLv(skill.id());
	bool isOpen = HomeInvasionSkill::IsOpen(skill);
	item->Find<Image>("Icon")->sprite = LoadSprite::GetHomeSkill(skill.res_id());
	item->Find<Text>("Name")->text = NameOf(skill);
	// A closed skill is never shown as being at the top, even if its highest level is 0. It then
	// reads 0/1 rather than 0/0.
	item->Find<Text>("Lv")->text = isOpen && level >= skill.max_level()
	                                   ? Word(Words::TopLevel)
	                                   : Format("{0}/{1}", level, std::max(skill.max_level(), 1));
	item->At("Lock")->Show(!isOpen);
	// Which dialog a tap opens is settled when the skill is drawn. After learning, the tree must
	// therefore be drawn again, or the tap would still lead to the unlock dialog.
	item->Find<Button>("")->click.Set([&skill, isOpen] {
		if (auto raising = isOpen ? Open<HomeSkillLvUpPanel>() : nullptr) raising->Init(skill);
		if (auto learning = isOpen ? nullptr : Open<HomeSkillUnLockPanel>()) learning->Init(skill);
	});
}

// Learning

void HomeSkillUnLockPanel::Init(const CSV::animal_attack_skill &skill) {
	SetText("T1", NameOf(skill));
	// Guards that would find no room are only warned of in red; the skill can be learned all the
	// same.
	bool isOfNoUse = HomeInvasionSkill::AddsGuards(skill) && HomeGuards::IsOverfull();
	SetText("SkillDesc",
	        HomeInvasionSkill::Describe(skill, 0) + (isOfNoUse ? "\n" + InRed(Word(HomeGuards::StillFull)) : ""));
	InvasionUnLockPanel::ShowTerms(*At("Terms"), UnlockTerms(skill));
	ShowAsReady(At("TrueBtn"), HomeInvasionSkill::HasParents(skill) && UnlockTerms(skill).AreReached());
	OnClick("TrueBtn", [this, &skill] {
		// Parents are checked before Pay, so that nothing is taken for a skill that cannot be
		// learned yet. Both conditions are tested again here, since the button's look dates from
		// when the dialog was filled.
		if (!HomeInvasionSkill::HasParents(skill)) return Toast(ParentsFirst);
		if (!UnlockTerms(skill).Pay()) return Toast(Words::ConditionsNotMet);
		HomeInvasionSkill::Learn(skill.id());
		// There may be no current map; the message then leaves its name blank.
		auto *map = InvasionRecords::CurrentMap();
		Toast(Format(Word(Learnt), map ? DescFormat::GetDesc(map->map_name()) : "", NameOf(skill)));
		OnClose();
		SkillsChanged();
	});
}

// Raising

void HomeSkillLvUpPanel::Init(const CSV::animal_attack_skill &skill) {
	// Learn serves here to get at the record of a skill that is open already. Its result is used
	// at once, so it must not be null.
	int level = HomeInvasionSkill::Learn(skill.id())->Lv;
	Costs costs = HomeInvasionSkill::LevelCosts(skill, level);
	SetText("T1", NameOf(skill));
	SetText("SkillDesc", HomeInvasionSkill::Describe(skill, level));
	Find<CostList>("Materials")->Show(costs);
	At("Null")->Show(costs.empty());
	SetText("TrueBtn/Text", Word(level < skill.max_level() ? Upgrade : Words::TopLevel));
	ShowAsReady(At("TrueBtn"), level < skill.max_level());
	OnClick("TrueBtn", [this, &skill] { OnClickTrueBtn(skill); });
}

/// There may be no room yet for as much as a high level takes.
static void RefuseCosts(const Costs &costs) {
	// Picks the message for a failed payment. If a cost of 500 meets a storage with room for 300,
	// saving up cannot help, so the player is told to enlarge it first. A room of 0 means that no
	// storage limits the item, and such costs are passed over.
	for (const Cost &cost : costs)
		if (int room = HomeInvasionModule::GetStorageLimit(cost.type, cost.id); room > 0 && room < cost.count)
			return Toast(Format(Word(EnlargeFirst), room));
	Toast(Costs::NotEnough);
}

void HomeSkillLvUpPanel::OnClickTrueBtn(const CSV::animal_attack_skill &skill) {
	// A reference into the record, so that the increment below raises the saved level and not a
	// copy.
	int &level = HomeInvasionSkill::Learn(skill.id())->Lv;
	if (level >= skill.max_level()) return Toast(Words::TopLevel);
	// The price is that of the present level and is paid before the level rises; a failed payment
	// leaves the level alone.
	if (Costs costs = HomeInvasionSkill::LevelCosts(skill, level); !costs.Pay()) return RefuseCosts(costs);
	level++;
	Toast(NameOf(skill) + Word(Words::LevelledUp));
	// Fills the dialog again with the next level's text and costs, so the player can go on raising
	// without reopening it.
	Init(skill);
	SkillsChanged();
	TaskbarModule::SideTipsTrigger();
	TalkingDataMoudle::GameMonitorByKeyValuePair("vave", "技能",
	                                             Format("{0}第{1}级", PetTexts::ForReports(skill.skill_name()), level));
}
