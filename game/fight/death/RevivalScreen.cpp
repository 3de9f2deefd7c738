/*
 * Fills the widgets that the death screens share and applies to the saved hero what coming back
 * does. ShowHero and ShowWays read the hero, the backpack, the shop and the save afresh when
 * called and write into child nodes by their paths, so no state is kept here between calls. Heal
 * and LoseMaxHp write straight into the hero's data. Neither calls the other, so the caller
 * decides which way back costs what.
 */
#include "game/fight/death/RevivalScreen.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/currency/DiamondCount.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/HeroName.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/revival_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>
#include <cmath>

void RevivalScreen::ShowHero(const std::string &desc, std::string (*stateName)(int buff)) const {
	const HeroInfo &hero = *PlayerData::GetHero();
	Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadRound(hero.ID);
	SetText("Name", Format(Word(194), HeroName(hero)));
	SetText("Desc", desc);

	const LifeAttribState &state = hero.lifeAttribState;
	// The order must follow the attribute ids, because the loop below picks values[id - 1]: id 1
	// takes the "0", id 3 the food. Health is a fixed "0", since he is dead.
	const std::string values[] = {"0", stateName(state.VigorState), stateName(state.FoodState)};
	SetText("Attrib/Title", Word(196));
	for (int id = Attributes::Hp; id <= Attributes::Food; id++) {
		auto *attribute = CSV::role_attribute_def::Get(id);
		SetText("Attrib/" + AsText(id), (attribute ? DescFormat::GetDesc(attribute->attribute_name()) : "") +
		                                    Word(Words::Colon) + values[id - 1]);
	}
}

// The ways back

bool RevivalScreen::ShowWays(int potionText) const {
	// This one flag decides the layout: either the unharmed way stands alone, or the normal and
	// the potion way appear, with FunctionRelive beside them where there is a store. Hidden ways
	// get their texts all the same.
	bool isUnharmed = IsUnharmed();
	At("NondestructiveResurgence")->Show(isUnharmed);
	At("NormalResurgence")->Show(!isUnharmed);
	At("PropResurgence")->Show(!isUnharmed);
	At("FunctionRelive")->Show(!isUnharmed && ShopModule::HasStore());
	SetText("NondestructiveResurgence/Text", Word(376));
	SetText("NormalResurgence/Text", Word(225));
	SetText("PropResurgence/Text", Word(potionText));
	SetText("PropResurgence/Hint", Potions() ? PotionCount() : "");
	// The price takes the place of the count: with two potions the hint shows the count, with none
	// the hint is empty and the diamonds appear.
	At("PropResurgence/Diamond")->Show(Potions() == 0);
	std::string price = AsText(PotionPrice());
	SetText("PropResurgence/Diamond/Num", FileSaveData::Me->GProperty.Diamond < PotionPrice() ? InRed(price) : price);
	SetText("FunctionRelive/Text", Word(2232));
	SetText("FunctionRelive/Hint", Word(2233));
	return isUnharmed;
}

bool RevivalScreen::IsUnharmed() { return FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection; }
int RevivalScreen::Potions() { return BackpackModule::GetPropNum(PropType::Material, Potion); }
std::string RevivalScreen::PotionCount() {
	return PropModule::GetPropName(PropType::Material, Potion) + Word(Words::Colon) + AsText(Potions());
}
int RevivalScreen::PotionPrice() { return ToInt(ShopModule::GetShopInfo(4, 400, 3)); }

void RevivalScreen::OpenShop(int tab, int page) {
	if (auto panel = Open<ShopPanel>()) panel->Init(tab, page, 0);
}

void RevivalScreen::OfferDiamonds() {
	constexpr int TopUp = 5;
	if (DiamondCount::Refuse()) OpenShop(TopUp, 0);
}

// What he is afterwards

void RevivalScreen::Heal() {
	// The injuries are zeroed before their states are asked for, and vigour and food are filled
	// before theirs. The results of these four calls are dropped: they are made for their effect
	// on the hero.
	HeroInfo &hero = *PlayerData::GetHero();
	hero.DeadInfo.MonsterID = 0;
	hero.DeadInfo.Reason.clear();
	hero.inner_injury = hero.outer_injury = 0;
	Hero::GetInterInjureState();
	Hero::GetOutInjureState();
	// Stores whole points only: an attribute of 87.6 fills him to 87.
	hero.Vigor = std::trunc(Hero::GetHeroAttrib(Attributes::Vigour));
	hero.Food = std::trunc(Hero::GetHeroAttrib(Attributes::Food));
	Hero::GetVigorState(-1); // or he would go on starving until the next hour
	Hero::GetFoodState(-1);
	hero.Hp = std::trunc(Hero::GetHeroAttrib(Attributes::Hp));
	// The hero is healed by now. Without a main panel there are just no bars to refresh.
	if (!MainPanel::Me) return;
	MainPanel::Me->UpdateAttrib_Food(-1);
	MainPanel::Me->UpdateAttrib_Hp(-1);
	MainPanel::Me->UpdateAttrib_Vigor(-1);
}

void RevivalScreen::LoseMaxHp(int loss) {
	// A reference into the hero's data, so the sum of all his deaths builds up there.
	int &lost = PlayerData::GetHero()->DeadInfo.DeleteHp;
	lost += loss;
	// The cap holds for the whole sum, not for this loss alone. With 120 from GetHeroMaxHp and a
	// limit of 100 the sum stops at 20; with 90 it is 0, never negative. Without the row there is
	// no cap.
	if (auto *row = CSV::revival_def::Get(1))
		lost = std::min(lost, std::max(0, int(Hero::GetHeroMaxHp()) - row->limit_hp()));
}
