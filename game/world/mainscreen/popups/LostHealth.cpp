/*
 * Shows the highest health lost through deaths as a negative number, with a button for an advert
 * and one for the shop. Show reads the loss anew at each call. IsHealed clears it once the right
 * is held, so a caller that gets true has to draw its page again.
 */
#include "game/world/mainscreen/popups/LostHealth.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"

void LostHealth::Created() {
	OnClick("Lost/Resume", &LostHealth::OnClickResumeMaxHP);
	OnClick("Lost/GoShop", &LostHealth::OnClickGoShop);
}

void LostHealth::Show(bool on) {
	int lost = PlayerData::GetHero()->DeadInfo.DeleteHp;
	At("Lost")->Show(on && lost >= 1);
	SetText("Lost/Num", Format("-{0}", lost));
	At("Lost/Resume")->Show(!PlayerData::GetHero()->MoveState.OnSurvivalMap());
	At("Lost/GoShop")->Show(ShopModule::HasStore());
}

bool LostHealth::IsHealed() {
	// A reference, so that the 0 below goes into the hero's own data. The answer is therefore true
	// once and then false until a new loss is entered.
	int &lost = PlayerData::GetHero()->DeadInfo.DeleteHp;
	if (lost < 1 || !FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection) return false;
	lost = 0;
	return true;
}

void LostHealth::OnClickResumeMaxHP() {
	if (auto panel = Open<AdFunctionPanel>()) panel->Init(AdvertisementType::恢复损失最大生命值);
}

void LostHealth::OnClickGoShop() {
	constexpr int ShopHeals = 2767, GetsUpUnharmed = 1000; // a text, and the right that it names
	if (auto panel = Open<SmallHintPanel>())
		panel->Init_2(Word(Words::Note), Format(Word(ShopHeals), PlayerData::GetHero()->DeadInfo.DeleteHp),
		              Word(Words::GoThere), Word(Words::Cancel), [] { RightOffer::OpenMall(GetsUpUnharmed); });
}
