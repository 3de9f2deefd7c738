/*
 * Raises one pet along three paths: a level for materials, as many levels as the backpack pays
 * for, or a level for diamonds. The click handlers take a LevelPlan from PetLevelUp, have it paid
 * or granted, and end in Refresh, which redraws the pet, its gains and the ways open to it. The
 * dialogs MaxUI and DirectUI share the member plan: opening one fills it, and confirming spends
 * it. A handler that finds materials short leads on to the diamond dialog, and packs are offered
 * by a button or by a random draw in InitMaterial.
 */
#include "game/pets/growth/levelup/BuddyCabinStrengthenPanel.h"

#include "engine/base/Random.h"
#include "game/home/AttributeNames.h"
#include "game/items/BackpackModule.h"
#include "game/items/costs/CostLine.h"
#include "game/items/currency/DiamondCount.h"
#include "game/pets/growth/AwakenPanel.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetGains.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/PetData.h"
#include "tables/game_para.h"
#include "tables/novice_benefits_def.h"
#include "tables/pet_def.h"
#include "tables/pet_strengthen2_def.h"

COMPONENT_NAME(BuddyCabinStrengthenPanel)
SCREEN(BuddyCabinStrengthenPanel, .parts = {{"Buttons/GoToAwaken", Screen::Pausing}})

namespace {

// Ids of texts, for Word or Toast.
enum : int {
	GoToShop = 1292,
	LevelledUp = 1433,
	AwakenFirst = 2439,
	DiamondPrice = 2733,
	AtHighestLevel = 3226,
	SoManyLevels = 5701,
	BellFirst = 13080,
};

// Rows of novice_benefits_def
constexpr int FirstPack = 12, LastResortPack = 15;
// Offered together and ahead of LastResortPack, which gets its turn only when these cannot be
// pushed.
const std::vector<int> UsualPacks = {FirstPack, 13, 14};
constexpr int OfferOnOpening = 57; // a row of game_para

// Both are names of reports, and Bought is also the reason handed to PayDiamonds.
constexpr const char *Event = "伙伴升级", *Bought = "钻石提升伙伴等级";

// The last pack is asked about only when none of the usual ones is there.
bool HasPacks() {
	return NoviceBenefit::MultipleGiftIsHave(UsualPacks) || NoviceBenefit::MultipleGiftIsHave({LastResortPack});
}

void AskToBuyDiamonds() {
	constexpr int DiamondTab = 5;
	// No question opens unless Refuse gives true, and Open itself may give nothing, so both cases
	// end in the same empty Ref.
	auto question = DiamondCount::Refuse() ? Open<SmallHintPanel>() : Ref<SmallHintPanel>();
	if (!question) return;
	question->Init(Word(Words::NotEnoughDiamonds), Word(GoToShop), [] {
		if (auto shop = Open<ShopPanel>()) shop->Init(DiamondTab, 1, 0);
	});
}

void ReportOf(const Pet &pet, const char *what) {
	// A pet without a row in the table is left out of the reports, since its name comes from
	// there.
	if (auto *species = CSV::pet_def::Find(pet.ID))
		TalkingDataMoudle::GameMonitorByKeyValuePair(Event, what, PetTexts::ForReports(species->pet_name()));
}

void GrantBoughtLevel(Pet &pet, const LevelPlan &plan) {
	// Read before Grant changes it: a pet going from 49 to 50 is reported as 49升50.
	int before = pet.StarStrengthenLV;
	PetLevelUp::Grant(pet, plan, true);
	TalkingDataMoudle::GameMonitorByKeyValuePair(Bought, Format("{0}升{1}", before, pet.StarStrengthenLV), "*");
	ReportOf(pet, Bought);
}

} // namespace

void BuddyCabinStrengthenPanel::Created() {
	OnClick("Buttons/LvUp", &BuddyCabinStrengthenPanel::OnClickLvUpBtn);
	OnClick("Buttons/LvMax", &BuddyCabinStrengthenPanel::OnClickLvMax);
	OnClick("Buttons/DirectLv", &BuddyCabinStrengthenPanel::OnClickDirectLv);
	OnClick("Buttons/GoToAwaken", &BuddyCabinStrengthenPanel::OnClickGoToAwaken);
	OnClick("Gift", &BuddyCabinStrengthenPanel::OfferPacks);
	OnClick("MaxUI/True", &BuddyCabinStrengthenPanel::OnClickConfirmMaxLv);
	OnClick("MaxUI/False", &BuddyCabinStrengthenPanel::OnClickCloseLvMax);
	OnClick("MaxUI/Ret", &BuddyCabinStrengthenPanel::OnClickCloseLvMax);
	OnClick("DirectUI/True", &BuddyCabinStrengthenPanel::OnClickDirectLvTrue);
	OnClick("DirectUI/False", &BuddyCabinStrengthenPanel::CloseDirectLv);
	OnClick("DirectUI/Ret", &BuddyCabinStrengthenPanel::CloseDirectLv);
	OnClick("Ret", &BuddyCabinStrengthenPanel::OnClose);
	// A purchase can bring diamonds while DirectUI is open, so the count and the price there are
	// written anew.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { ShowDiamonds(); });
	// The signal can come before Init has given a pet, and ShowWays dereferences it.
	Uncovered::screens->Add(*this, [this] {
		if (pet) ShowWays();
	});
}

void BuddyCabinStrengthenPanel::Init(std::shared_ptr<Pet> p) {
	// An empty pet is kept without drawing anything; FirstFrame then closes the panel.
	pet = std::move(p);
	if (pet) Refresh(true);
}

void BuddyCabinStrengthenPanel::FirstFrame() {
	if (!pet) return OnClose();
	HasPacks(); // lists them in the shop from now on
	TalkingDataMoudle::GameMonitorByKeyValuePair(Event, "进入", "*");
}

// What is shown

void BuddyCabinStrengthenPanel::Refresh(bool isOpening) {
	// From here on the pet must not be null; Init and the handlers that get here keep to that.
	Find<PetPortrait>("Pet")->Show(*pet);
	InitStrengtherAttrib();
	InitMaterial(isOpening);
}

void BuddyCabinStrengthenPanel::InitStrengtherAttrib() {
	// Tells which attributes rise at this level: a parameter of 0 in the row leaves out the line
	// for it.
	auto *band = PetLevelUp::Band(pet->StarStrengthenLV);
	if (!band) return;
	int next = pet->StarStrengthenLV + 1;
	// Both lambdas ask for the same attribute. The second one changes the level alone and keeps
	// stars, growth and awakening, so the difference is what the level brings.
	auto now = [&](int attribute) { return PetData::GetBaseAttrib(*pet, attribute, true); };
	auto then = [&](int attribute) {
		return PetData::GetNextLvFightBaseAttrib(*pet, next, pet->StarLv, ToFloat(pet->StarGrowVauleString),
		                                         pet->awakenLv, attribute, true);
	};
	// The bonus of its duty is added on both sides, so it shows in the totals without changing the
	// gain: 100 to 110 with a bonus of 20 reads 120 to 130.
	auto [attack, defence] = PetDuty::BonusOf(*pet);
	std::vector<PetGain> gains;
	if (band->strengthen_value_para2() != 0)
		gains.emplace_back(AttributeName(Attributes::Hp), now(Attributes::Hp), then(Attributes::Hp));
	if (band->strengthen_value_para() != 0)
		gains.emplace_back(PetTexts::Bare(PetWords::AttackIs), PetData::GetPetAtt(*pet, true) + attack,
		                   PetData::GetPetNextLvAtt(*pet) + attack);
	if (band->strengthen_value_para1() != 0)
		gains.emplace_back(PetTexts::Bare(PetWords::DefenceIs), PetData::GetPetDefend(*pet, true) + defence,
		                   PetData::GetPetNextLvDefend(*pet) + defence);
	// A level adds only a fraction to the speed: cut to a whole number it would seem to fall.
	if (band->strengthen_value_para6() != 0)
		gains.emplace_back(PetTexts::Bare(PetWords::AttackSpeed), Fixed(now(Attributes::AttackSpeed), 2),
		                   Fixed(then(Attributes::AttackSpeed), 2));
	// What it can carry is shown whatever the row says.
	gains.emplace_back(Word(PetWords::Carries), AsText(PetData::GetPetWeight(*pet)),
	                   AsText(PetData::GetPetWeight(*pet, next)));
	Find<PetGains>("Gains")->Show(gains);
}

/// Gives whether something is missing for the next level.
bool BuddyCabinStrengthenPanel::ShowWays() {
	// Empty at the cap, which hides all the level buttons and makes isShort false.
	auto level = PetLevelUp::NextLevel(*pet);
	bool isAtCap = PetLevelUp::IsAtCap(*pet), canAwaken = pet->StarStrengthenLV < PetLevelUp::AwakenedCap;
	bool isShort = level && !level->costs.AreMet();
	Find<CostList>("Costs")->Show(level ? level->costs : Costs());
	// Matters only at the cap of 120 or above. A pet held at a lower cap is told to awaken; at 120
	// it is told of the bell while BreakthroughTimes is 0, and afterwards that it is at the
	// highest level.
	bool canBreakThrough = pet->BreakthroughTimes == 0;
	SetText("AwakenHint", !isAtCap ? "" : Word(canAwaken ? AwakenFirst : canBreakThrough ? BellFirst : AtHighestLevel));
	At("Buttons/GoToAwaken")->Show(isAtCap && canAwaken);
	At("Buttons/LvUp")->Show(bool(level));
	At("Buttons/LvMax")->Show(bool(level));
	At("Buttons/DirectLv")->Show(isShort);
	// HasPacks is asked only while materials are short.
	At("Gift")->Show(isShort && HasPacks());
	return isShort;
}

void BuddyCabinStrengthenPanel::InitMaterial(bool isOpening) {
	// Two chances for the packs to come up by themselves. While materials are short, each call
	// draws with the chance of the first pack; otherwise there is one draw on opening, with the
	// chance from game_para, and none for a pet that has no next level.
	if (ShowWays()) {
		if (auto *pack = CSV::novice_benefits_def::Find(FirstPack))
			InitPushGiftByProbability(pack->appear_probability());
	} else if (isOpening && PetLevelUp::NextLevel(*pet)) {
		if (auto *chance = CSV::game_para::Get(OfferOnOpening)) InitPushGiftByProbability(Truncate(chance->para()));
	}
}

void BuddyCabinStrengthenPanel::HasLevelled() {
	// The pet is redrawn first, so the toast about the cap appears over the new level.
	Refresh();
	if (PetLevelUp::IsAtCap(*pet)) Toast(PetWords::LevelAtCap);
}

void BuddyCabinStrengthenPanel::Report(const char *what) const { ReportOf(*pet, what); }

// With materials

void BuddyCabinStrengthenPanel::OnClickLvUpBtn() {
	auto level = PetLevelUp::NextLevel(*pet);
	if (!level) return Toast(PetWords::LevelAtCap);
	// Pay changes nothing when it fails, so the same level can be offered for diamonds straight
	// away.
	if (!PetLevelUp::Pay(*pet, *level, true)) return OfferDiamondsInstead();
	HasLevelled();
	Report("点击升一级");
}

void BuddyCabinStrengthenPanel::OnClickLvMax() {
	Report("点击升最高级");
	// Kept until the dialog is answered, so that what is confirmed is what was shown.
	plan = PetLevelUp::ToMax(*pet);
	// Also taken at the cap, where OnClickDirectLv finds no next level and opens no dialog.
	if (plan.levels < 1) return OfferDiamondsInstead();
	At("MaxUI")->Show(true);
	SetText("MaxUI/Desc", Format(Word(SoManyLevels), PetTexts::Name(pet->ID), InRed(AsText(plan.levels))));
	auto materials = Find<PetStrip>("MaxUI/Materials");
	materials->Clear();
	for (auto [type, id, count] : plan.costs) materials->AddItem(type, id, count);
}

void BuddyCabinStrengthenPanel::OnClickConfirmMaxLv() {
	// Must come before OnClickCloseLvMax, which empties the plan. Pay tests the backpack again, as
	// it may have changed while the dialog was open.
	bool isPaid = PetLevelUp::Pay(*pet, plan, false);
	OnClickCloseLvMax();
	if (!isPaid) return Toast(Costs::NotEnough);
	HasLevelled();
	// At the cap HasLevelled has already shown a toast of its own.
	if (!PetLevelUp::IsAtCap(*pet)) Toast(LevelledUp);
}

void BuddyCabinStrengthenPanel::OnClickCloseLvMax() {
	At("MaxUI")->Show(false);
	// The materials asked about are forgotten, so a later confirmation cannot spend them.
	plan = {};
}

// With diamonds

void BuddyCabinStrengthenPanel::OfferDiamondsInstead() {
	OnClickDirectLv();
	Toast(Costs::NotEnough);
}

void BuddyCabinStrengthenPanel::OnClickDirectLv() {
	auto level = PetLevelUp::NextLevel(*pet);
	if (!level) {
		// Reached after buying the last level below the cap, while the dialog is still open.
		CloseDirectLv();
		return Toast(PetWords::LevelAtCap);
	}
	// Set before ShowDiamonds, which reads the price from it.
	plan = *level;
	At("DirectUI")->Show(true);
	ShowDiamonds();
	Report("点击直接升级");
	// A price of 0 needs no question, so the level is granted at once.
	if (plan.InDiamonds() < 1) OnClickDirectLvTrue();
}

void BuddyCabinStrengthenPanel::ShowDiamonds() {
	SetText("DirectUI/Diamond/Num", DiamondCount::Text());
	SetText("DirectUI/Desc", Format(Word(DiamondPrice), DiamondCount::Price(plan.InDiamonds())));
}

void BuddyCabinStrengthenPanel::OnClickDirectLvTrue() {
	// Taken from the plan of the open dialog. The grant below holds its own copies of pet and
	// plan, because the members may have changed by the time the payment is through.
	int price = plan.InDiamonds();
	if (BackpackModule::GetPropNum(Items::Diamond) < price) return AskToBuyDiamonds();
	// The level is paid for also when the screen has gone by then.
	auto grant = [self = Ref(this), pet = pet, plan = plan] {
		GrantBoughtLevel(*pet, plan);
		// Only the redrawing depends on the panel; the level itself is granted before this test.
		if (self && self->Active()) self->HasBoughtLevel();
	};
	if (price < 1) return grant();
	Purchase::PayDiamonds(price, Bought, grant);
}

void BuddyCabinStrengthenPanel::HasBoughtLevel() {
	Refresh();
	// Plans the level after the bought one, so the dialog stays open with a new price until the
	// cap closes it.
	OnClickDirectLv();
}

void BuddyCabinStrengthenPanel::CloseDirectLv() { At("DirectUI")->Show(false); }

// Packs

void BuddyCabinStrengthenPanel::OfferPacks() {
	auto bought = [self = Ref(this)] {
		// The materials of a pack may end the shortage, so the costs and buttons are redrawn. If
		// something is still missing, this draws for another offer.
		if (self) self->InitMaterial(false);
	};
	// False means that none of the usual packs could be pushed; then the last one is tried.
	if (!NoviceBenefit::PushMultipleGift(UsualPacks, bought))
		NoviceBenefit::PushMultipleGift(std::vector{LastResortPack}, bought);
}

void BuddyCabinStrengthenPanel::InitPushGiftByProbability(int chance) {
	// The chance is in ten-thousandths: 2500 passes in about a quarter of the draws. MayInterrupt
	// is asked only after a lucky draw.
	if (Random::Range(1, 10000) <= chance && NoviceBenefit::MayInterrupt()) OfferPacks();
}

Vec3 BuddyCabinStrengthenPanel::GetGiftPosition() const {
	// A hidden button gives the zero vector, so a caller gets a position in either case.
	return At("Gift")->Shown() ? At("Gift")->WorldPos() : Vec3();
}

// Leaving

void BuddyCabinStrengthenPanel::OnClickGoToAwaken() {
	// The pet is handed over before this panel closes, and no member is used after that. The list
	// goes too, leaving the awakening page in place of both.
	AwakenPanel::OpenFor(pet);
	LoadPanel::ClosePanel(node);
	LoadPanel::ClosePanel("BuddyCabinListPanel");
}

void BuddyCabinStrengthenPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// The level shown in the list may be out of date by now. Me is null when the list is not open.
	if (BuddyCabinListPanel::Me) BuddyCabinListPanel::Me->InitRight();
}
