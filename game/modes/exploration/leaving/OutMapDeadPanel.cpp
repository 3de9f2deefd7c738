/*
 * Brings a dead hero back to the exploration map and settles what each way costs. Created fills in
 * the texts and wires the buttons, and SetBtn can run again later when the player's means have
 * changed. The resurgence buttons settle their price first and then lead to Resurgence, which
 * heals the hero, counts the revival and closes the panel. Visit and LostHp return references, so
 * writing to them changes the game's own data.
 */
#include "game/modes/exploration/leaving/OutMapDeadPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/death/DeadPanel.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "tables/revival_def.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_role_attribute_buff.h"

namespace NewMap_2 {

Global<Ref<OutMapDeadPanel>> OutMapDeadPanel::Me;

COMPONENT_NAME(OutMapDeadPanel)

SCREEN(OutMapDeadPanel, .world = Screen::Still, .settlesDeath = true, .stays = true)

enum : int {
	// Numbers of texts, to be looked up with Word.
	Survived = 195,
	LossOfHp = 198,
	ForEver = 199,
	CostsHp = 200,
	UsePotion = 2231,
	HowItWorks = 2678,
	HowItWorksUnharmed = 18442,
	RevivalsLeft = 2679,
	LosesThings = 2998,
	LosesNothing = 8802,
	LostThings = 2999,
	LostThem = 3004,
	GetPotions = 624,
	GoToShop = 625,
	CostsHpAtHome = 16320
};

static OutMapPlayerData &Visit() { return OutMapSystem::Instance->playerData; }
static int &LostHp() { return PlayerData::GetHero()->DeadInfo.DeleteHp; }
static int Price() {
	auto *row = CSV::revival_def::Get(1);
	// Without the row the normal way costs no health.
	return row ? row->reduce_hp() : 0;
}

void OutMapDeadPanel::Created() {
	Me = this;
	ShowVisit();
	SetBtn();
	LoadPanel::ClearPanel();
	OnClick("NormalResurgence", &OutMapDeadPanel::OnClickNormalResurgence);
	OnClick("PropResurgence", &OutMapDeadPanel::OnClickPropResurgence);
	OnClick("NondestructiveResurgence", OnClickNondestructiveResurgence);
	OnClick("FunctionRelive", [] { GameInfoData::Me->noviceBenefit->PushTrigger_NonRelive(); });
	OnClick("Help", [] {
		if (auto help = Open<ShowHintInfoPanel>())
			help->Init(Word(Words::Note), Word(IsUnharmed() ? HowItWorksUnharmed : HowItWorks));
	});
	OnClick("DeadHintUI/ShopBtn", [this] {
		At("DeadHintUI")->Show(false);
		OpenShop(3, 4);
	});
	OnClick("DeadHintUI/Cancel", [this] { At("DeadHintUI")->Show(false); });
	Uncovered::screens->Add(*this, [this] { SetBtn(); }); // diamonds also come from the piggy bank
}

void OutMapDeadPanel::Frame() {
	// The count is refreshed each frame while he has potions; without them the hint is left as it
	// is.
	if (Potions()) SetText("PropResurgence/Hint", PotionCount());
}

void OutMapDeadPanel::ShowVisit() {
	ShowHero(Format(Word(Survived), Visit().liveDay), [](int id) {
		auto *buff = CSV::survive_role_attribute_buff::Find(id);
		return buff ? DescFormat::GetDesc(buff->attri_buff_name()) : "";
	});
	auto *map = CSV::survive_instance_def::Find(Visit().MapID);
	// A kept map shows no count of revivals. Elsewhere, with 3 allowed and 1 used, it reads 2/3.
	bool isKept = map && map->quit_reset_def() == 1;
	SetText("ResurgenceCount",
	        isKept ? ""
	               : Word(RevivalsLeft) +
	                     Format("{0}/{1}", Visit().maxReliveTimes - Visit().reliveTimes, Visit().maxReliveTimes));
}

void OutMapDeadPanel::SetBtn() {
	bool isUnharmed = ShowWays(UsePotion);
	bool hasOwnRules = Util::ArrayContain(Util::noCommonEffectModuleAdditionMapList, Visit().MapID);
	SetText("NormalResurgence/Hint", Format(Word(hasOwnRules ? CostsHpAtHome : CostsHp), Price()));
	// Empty when no health has been lost, which on the winter map leaves the description blank.
	std::string cure = LostHp() > 0 ? Word(LossOfHp) + AsText(LostHp()) + Punctuation::Comma() + Word(ForEver) : "";
	// The unharmed way wins over the map: with it nothing is lost anywhere. Otherwise the winter
	// map speaks of lost health alone, since things are not taken from the bag there, and other
	// maps warn of lost things.
	std::string loss = isUnharmed ? Word(LosesNothing) : Visit().MapID == MapIds::WinterMap ? cure : Word(LosesThings);
	SetText("PunishmentDesc", loss);
	// The line belongs to the description and goes when there is none.
	At("Line")->Show(!loss.empty());
}

void OutMapDeadPanel::InitDeadHintPanelTrans() {
	At("DeadHintUI")->Show(true);
	SetText("DeadHintUI/Title", Word(GetPotions));
	SetText("DeadHintUI/Desc", Word(GoToShop));
	SetText("DeadHintUI/ShopBtn/Text", Word(Words::Confirm));
	SetText("DeadHintUI/Cancel/Text", Word(Words::Cancel));
}

// The ways back

void OutMapDeadPanel::OnClickNormalResurgence() {
	// The price and the losses are settled while he is still dead; the list of lost things opens
	// last, after Resurgence has closed this panel.
	LoseMaxHp(Price());
	Records<PropInfo> lost;
	if (Visit().MapID != MapIds::WinterMap) lost = OutMapSystem::Instance->outBackpack.LossShop();
	Resurgence();
	Report("有损复活");
	// On the winter map the list stays empty, so no window follows.
	if (lost.empty()) return;
	if (auto list = Open<ShowRewardPanel>()) list->Init(Word(LostThings), lost, 0, Word(LostThem), {});
}

void OutMapDeadPanel::OnClickPropResurgence() {
	int price = PotionPrice();
	// Potions go first, then diamonds. At a price of 50, 30 diamonds lead to the offer and 50 to
	// the payment. At a price of 0 he passes the shortage test even with no diamonds, and comes
	// back without paying.
	if (Potions())
		DeadPanel::PayPotion([] {
			// Done in the callback, so the lost health is wiped out only when PayPotion calls
			// back.
			LostHp() = 0;
			Resurgence();
			Report("道具复活");
		});
	else if (FileSaveData::Me->GProperty.Diamond < price)
		OfferDiamonds();
	else if (price < 1)
		Resurgence();
	else
		DeadPanel::PayDiamonds(Resurgence);
}

void OutMapDeadPanel::OnClickNondestructiveResurgence() {
	// Cleared before Resurgence, as in the potion way, so that healing already finds no lost
	// health.
	LostHp() = 0;
	Resurgence();
	Report("无损复活");
}

// Static, because it is handed on as a plain function and called from lambdas that capture
// nothing.
void OutMapDeadPanel::Resurgence() {
	constexpr float Unseen = 3;
	HeroInfo &hero = *PlayerData::GetHero();
	Heal();
	hero.IsInSaftZone = true;
	hero.heroState.IsSleep = false;
	Visit().isFighting = false;
	// Each way back counts here, and RunStars reads the number when it judges the run.
	Visit().reliveTimes++;
	// The hero's data is restored in any case; the map and the figure on it are touched only if
	// they exist.
	if (NewSceneMapPanel::Me) {
		NewSceneMapPanel::Me->InitPlayer(true);
		BuildPlacement::Me->ClosePlaceBuildMode();
	}
	if (auto &unit = *RoleController::Me) {
		unit->CloseWaterIntakeBtn();
		unit->SecureWorkState();
		unit->SetRoleAnimationState(SpineAnimationState::daiji);
		unit->Show();
		unit->Hide(Unseen);
	}
	// Closed by name, since a static method has no node of its own.
	LoadPanel::ClosePanel("OutMapDeadPanel");
}

void OutMapDeadPanel::Report(const char *way) {
	// Ways back are reported for the autumn map only.
	if (Visit().MapID == MapIds::AutumnMap) TalkingDataMoudle::GameMonitorByKeyValuePair("暮秋", "复活", way);
}

} // namespace NewMap_2
