/*
 * Lists the hero and the pets who have lost health in this mode and restores them for diamonds,
 * with a limited count of revivals for those who are down. ShowHurt builds the list, and a press
 * leads through OnClickResume, which prices and asks, to Revive. A null Member stands for the hero
 * throughout. Health is a share from 0 to 1, and healing erases the stored entry instead of
 * writing a 1. Answers may come after the panel has closed, so the later steps are static or check
 * Me first.
 */
#include "game/modes/wheelbattle/BuddyResumePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelBattleSquarePanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdManager.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace WheelBattle {

COMPONENT_NAME(BuddyResumePanel)

namespace {

enum : int {
	BringBack = 1734,
	IsDown = 2752,
	Health = 2753,
	AskFor = 2754,
	Heal = 2755,
	NobodyHurt = 2756,
	NewOnesOnMonday = 2772,
	Revivals = 2773,
	AdvertForOne = 3363,
	NewOnesTomorrow = 17821
};
constexpr auto Kind = PetProjectionType::车轮战;
constexpr int PriceOfAll = 30; ///< diamonds from nothing to full health

using Member = LineUp::Member;

double HpLeft(const Member &member) {
	if (member) return PetData::HpLeft(*member, Kind);
	// The hero's share is stored as text, and no entry means full health.
	const std::string *left = PlayerData::GetHero()->ProjectionHpDataDic.Find(KeyOf(Kind));
	return left ? ToFloat(*left) : 1;
}

} // namespace

void BuddyResumePanel::Created() {
	SetText("Title", Word(Words::Revive));
	SetText("AD/Text", Word(AdvertForOne));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("AD", [this] { OnClickBuddyResumeAD(); });
	UpdateChains::dateChanged->Add(*this, [this] { ShowHurt(); });
}

void BuddyResumePanel::Frame() {
	const WheelBattle &battle = *WheelBattle::Instance;
	SetText("ResumeCount", Format("{0}{1}{2}", Word(Revivals), Word(Words::Colon), battle.currentReviveCount()));
	SetText("AD/Times", Format("{0}/{1}", WheelBattle::maxReviveByAdCount - battle.reviveByAdCount,
	                           WheelBattle::maxReviveByAdCount));
	// ReviveAdIsCanUse returns 0 when an advert may be used and otherwise the id of the text that
	// refuses it, hence the negation.
	ShowAsReady(At("AD"), !battle.ReviveAdIsCanUse());
}

void BuddyResumePanel::ShowHurt() {
	ClearHurt(NobodyHurt);
	std::vector<Member> hurt;
	for (const auto &pet : PlayerData::GetPetHouse())
		if (HpLeft(pet) < 1) hurt.push_back(pet);
	// The best first, and of equals who is worse off.
	std::ranges::stable_sort(hurt, {}, [](const Member &pet) {
		auto *species = CSV::pet_def::Find(pet->ID);
		// The sort is ascending, so the ranks are negated to put high ones first. Health is not:
		// of two equals, 0.2 comes before 0.7.
		return std::tuple(-pet->awakenLv, -pet->StarStrengthenLV, -(species ? species->star_level() : 0), -pet->ID,
		                  HpLeft(pet));
	});
	// The hero is inserted after the sort, because its key reads through the pointer and he is
	// null. This also puts him at the top.
	if (HpLeft(nullptr) < 1) hurt.insert(hurt.begin(), nullptr);
	for (const Member &member : hurt) AddHurt(member, HpLeft(member));
}

void BuddyResumePanel::AddHurt(const Member &member, double left) {
	bool isDown = !WheelBattleSquarePanel::IsAlive(member);
	NodeRef item = RecoveryScreen::AddHurt(member);
	// The share is rounded to two decimals of a percent: 0.33333 gives 3333 and then 33.33%.
	item->Find<Text>("HP")->text =
	    isDown ? Word(IsDown)
	           : Format("{0}{1}{2}%", Word(Health), Word(Words::Colon), std::nearbyint(left * 10000) / 100);
	item->Find<Text>("Resume/Text")->text = Word(isDown ? BringBack : Heal);
	ShowAsReady(item->At("Resume"), !isDown || WheelBattle::Instance->currentReviveCount() > 0);
}

void BuddyResumePanel::OnClickResume(const Member &member) {
	double left = HpLeft(member);
	bool isDown = !WheelBattleSquarePanel::IsAlive(member);
	if (left >= 1) return;
	if (isDown && WheelBattle::Instance->currentReviveCount() < 1)
		return Toast(WheelBattle::RenewsRevivalsDaily() ? NewOnesTomorrow : NewOnesOnMonday);
	// Rounding up makes even a slight loss cost at least 1: with 0.35 left, 0.65 * 30 = 19.5
	// becomes 20.
	int price = int(std::ceil((1 - left) * PriceOfAll));
	auto isWhole = [member] { return HpLeft(member) >= 1; }; // a new week heals everybody
	auto pay = [=] {
		// Health is checked again once the question is answered, as it may have been restored
		// meanwhile. Then nothing is charged and the list is only redrawn.
		if (isWhole()) return Me ? Me->ShowHurt() : void();
		if (price < 1) return Revive(member);
		if (BackpackModule::GetPropNum(Items::Diamond) < price) return void(DiamondCount::Refuse());
		Open<LoadingPanel>();
		ServicesDataMethod::deleteDiamondsBuyGoods(0, 0, 1, "diamonds", price,
		                                           member ? "钻石恢复车轮战伙伴" : "钻石恢复车轮战角色",
		                                           AdvertisementType::无, [member] { Revive(member); }, isWhole);
	};
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Revive), Format(Word(AskFor), price, NameOf(member)), pay);
}

void BuddyResumePanel::Revive(const Member &member) {
	// This has to precede the erasing, after which the member would count as whole and no revival
	// would be used up.
	if (!WheelBattleSquarePanel::IsAlive(member)) WheelBattle::Instance->ConsumeRevive();
	if (member)
		member->ProjectionHpDataDic->Erase(KeyOf(Kind));
	else
		PlayerData::GetHero()->ProjectionHpDataDic.Erase(KeyOf(Kind));
	TalkingDataMoudle::GameMonitorByKeyValuePair("车轮战", member ? "钻石恢复伙伴" : "钻石恢复角色", "*");
	// Either panel may be closed by the time the payment is through, so each is told only if it is
	// there.
	if (WheelBattleSquarePanel::Me) WheelBattleSquarePanel::Me->Revived();
	if (Me) Me->ShowHurt();
}

void BuddyResumePanel::OnClickBuddyResumeAD() {
	if (int refusal = WheelBattle::Instance->ReviveAdIsCanUse())
		return Toast(Format(Word(refusal), int(WheelBattle::maxReviveCount)));
	// The handler captures nothing of the panel, so the revival is credited even if the panel was
	// closed during the advert.
	AdManager::ShowAD([] {
		WheelBattle::Instance->RecoverReviveCountByAd();
		if (Me) Me->ShowHurt();
	});
}

} // namespace WheelBattle
