/*
 * Shows how the hero died and carries out what the player decides. Most ways back go through
 * ComeBack, which takes a payment and a wake function: it finds a place for the box of lost items,
 * lets the payment run, and only from its callback fills the box and wakes the hero. The wake
 * functions differ in what they do to his health and then share WakeUp. Giving up takes another
 * path: after two questions the boxes pass to the device, the save slot is deleted and the title
 * screen opens.
 */
#include "game/fight/death/DeadPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/death/Inheritance.h"
#include "game/fight/death/InheritancePanel.h"
#include "game/home/buildings/OpenEyesPanel.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/login/title/SelectPeoplePanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/HeroName.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EnterGameModule.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/instance_def.h"
#include "tables/monster_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/revival_def.h"
#include "tables/role_attribute_buff.h"
#include "tables/role_attribute_def.h"

#include <cmath>

COMPONENT_NAME(DeadPanel)
SCREEN(DeadPanel, .world = Screen::Still, .settlesDeath = true, .haltsHero = true, .stays = true,
       .places = Screen::UnderGuide())

Global<Ref<DeadPanel>> DeadPanel::Me;

static constexpr int PerfectPotion = 10093;

// The payment for a way that takes neither potion nor diamonds. It goes on at once, so ComeBack
// needs no separate case for it.
static void PayNothing(std::function<void()> paid) { paid(); }

static std::string BuffName(int id) {
	auto *buff = CSV::role_attribute_buff::Find(id);
	return buff ? DescFormat::GetDesc(buff->attri_buff_name()) : "";
}

void DeadPanel::Created() {
	Me = this;
	// Set before the texts are built, because ShowReason and SetBtn read the hero through this
	// pointer.
	hero = PlayerData::GetHero();
	ShowDeath();
	ShowReason();
	SetBtn();
	LoadPanel::ClearPanel();

	OnClick("NormalResurgence", [] { ComeBack(PayNothing, ReviveWeaker); });
	OnClick("PropResurgence", &DeadPanel::ReviveByProp);
	// Goes straight to Revive and past ComeBack, so no box is filled and the backpack stays as it
	// is.
	OnClick("NondestructiveResurgence", Revive);
	OnClick("FunctionRelive", [] { GameInfoData::Me->noviceBenefit->PushTrigger_NonRelive(); });
	OnClick("SeleteProp", [this] { At("SeletePropUI")->Show(true); });
	OnClick("ReliveButton/Reopen", &DeadPanel::GiveUp);
	OnClick("ReliveButton/Prop", &DeadPanel::ReviveByPropOnly);
	Uncovered::screens->Add(*this, [this] { SetBtn(); });
}

// What happened

void DeadPanel::ShowDeath() { ShowHero(Format(Word(195), PlayerData::Me->timeUpdateInfo->LastUpdateDay), BuffName); }

void DeadPanel::ShowReason() {
	std::vector<std::string> reasons;
	// Only buffs whose row has is_disp 1 are named. The first keeps its capital and later ones are
	// put in lower case, since they stand inside the sentence: "Cold" and "Hunger" become "Cold"
	// and "hunger".
	for (auto &[id, buff] : hero->BuffDic)
		if (auto *row = CSV::role_attribute_buff::Find(ToInt(id)); row && row->is_disp() == 1) {
			std::string name = DescFormat::GetDesc(row->attri_buff_name());
			reasons.push_back(reasons.empty() ? name : ToLower(name));
		}
	if (!hero->DeadInfo.Reason.empty()) reasons.push_back(hero->DeadInfo.Reason);
	std::string text = Format(Word(201), Join(reasons, Punctuation::Also()));

	auto name = [](auto *monster) { return monster ? DescFormat::GetDesc(monster->monster_name()) : ""; };
	int killer = hero->DeadInfo.MonsterID;
	// Zero means that there is no killer. Bosses and other monsters are looked up in different
	// tables, so IsBoss has to belong to the same death as the ID. An ID without a row gives an
	// empty name and then counts as no killer below.
	std::string killerName = !killer                 ? ""
	                         : hero->DeadInfo.IsBoss ? name(CSV::monster_riddle_def::Find(killer))
	                                                 : name(CSV::monster_def::Find(killer));
	if (!killerName.empty()) text += (reasons.empty() ? "" : Word(606)) + Format(Word(202), killerName);
	if (reasons.empty() && killerName.empty()) text = Word(10921);
	// The cast matters: toupper is undefined for negative values, and a plain char can be negative
	// for bytes outside ASCII.
	text[0] = char(std::toupper(static_cast<unsigned char>(text[0]))); // it stands on a line of its own
	SetText("State/Title", Word(197));
	SetText("State/1", text);
}

// The ways back

bool DeadPanel::InFirstHundredDays() const {
	// Day 99 is the last one that counts. With IsEnable off the answer is no on whatever day.
	return GameInfoData::Me->Inheritance->IsEnable && PlayerData::GetWorldInfo()->Day() <= 99;
}

void DeadPanel::SetBtn() {
	// ShowWays runs first, and the early case then hides two of the buttons. A hero with the right
	// to return unharmed does not count as early, even on day 5, so he is not held to the potion
	// or the farewell.
	bool isUnharmed = ShowWays(226), isEarly = !isUnharmed && InFirstHundredDays();
	if (isEarly)
		for (const char *way : {"NormalResurgence", "PropResurgence"}) At(way)->Show(false);
	// Shares of 0.5, 0.35 and 0.15 read as 50, 35 and 15. Rounding keeps a product that lands a
	// hair below the whole number from showing one less.
	std::string share = AsText(std::lround(Dead::InheritanceData::Share() * 100));
	int lost = hero->DeadInfo.DeleteHp;
	std::string cure = lost > 0 ? Word(3774) + AsText(lost) + Punctuation::Comma() + Word(199) + "\n" : "";
	std::string finds = CausewayVisit::HasFinds() ? "\n" + Word(4211) : "";
	// The unharmed case wins over the early one. Only the ordinary text names the lost health, and
	// the unharmed text leaves out the finds as well, as nothing is taken from him.
	SetText("PunishmentDesc/1", isUnharmed ? Word(8802)
	                            : isEarly  ? Format(Word(3645), share) + finds
	                                       : cure + Format(Word(5820), share) + finds);
	At("ReliveButton")->Show(isEarly);
	At("SeleteProp")->Show(!isUnharmed && BackpackModule::GetPropNum(PropType::Material, PerfectPotion) > 0);

	SetText("SeleteProp/Text", Word(3708));
	SetText("NormalResurgence/Hint", Format(Word(200), "10%"));
	SetText("ReliveButton/Reopen/Text", Word(3638));
	SetText("ReliveButton/Prop/Text", Word(3640));
	SetText("ReliveButton/Prop/Hint", Potions() ? PotionCount() : InRed(PotionCount()));
}

void DeadPanel::Frame() {
	// Written again each frame while he has a potion, so the number follows the backpack. Without
	// one the hint is left as it was.
	if (Potions()) SetText("PropResurgence/Hint", PotionCount());
}

// The box is built inside the callback of the payment, because building it already takes the items
// out of the backpack; a payment that never calls back leaves the bag whole. What was paid is gone
// before the share is taken: of three potions one is spent, and at a share of a half one of the
// other two goes into the box, if potions can be lost at all.
void DeadPanel::ComeBack(Payment pay, void (*wake)(), int diamonds) {
	// A hero whose only item to lose is one last potion gets no box, whichever payment he uses,
	// and so needs no free place either.
	if (!Dead::InheritanceData::HoldsAnything({PropType::Material, Potion})) return pay(wake);
	static constexpr auto Boxes = [] { return &*GameInfoData::Me->Inheritance; };
	static constexpr auto NewBox = [] {
		return std::make_shared<Dead::InheritanceData>(TimeFormat::GetNowSecondsTime());
	};
	if (Boxes()->HasFreeInheritanceBox())
		return pay([wake] {
			Boxes()->AddInheritanceData(NewBox());
			wake();
		});
	auto panel = Open<Dead::InheritancePanel>();
	if (!panel) return;
	// The index names the box to replace, unless a place was bought in the panel. Then ComeBack
	// starts over with the same payment and comes out in the branch for a free place, where the
	// index plays no part.
	auto chosen = [pay, wake, diamonds](int index) {
		if (Boxes()->HasFreeInheritanceBox()) return ComeBack(pay, wake, diamonds); // he has bought a place
		pay([wake, index] {
			Boxes()->ReplaceInheritanceData(index, NewBox());
			wake();
		});
	};
	panel->SetReplace(true, chosen, diamonds);
}

void DeadPanel::PayPotion(std::function<void()> paid) {
	BackpackModule::DeleteProp(PropType::Material, Potion, 1);
	paid();
}

void DeadPanel::PayDiamonds(std::function<void()> paid) {
	Purchase::PayDiamonds(PotionPrice(), "钻石复活", std::move(paid));
}

void DeadPanel::ReviveByPropOnly() {
	if (Potions())
		ComeBack(PayPotion, Revive);
	else
		OpenShop(3, 3);
}

void DeadPanel::ReviveByProp() {
	// A potion in the backpack is used before diamonds are. A price of zero goes through
	// PayNothing, so that no purchase over nothing is started. The price is also handed to
	// ComeBack, where the panel uses it to warn a player whose diamonds would not cover both a new
	// place and this revival.
	int price = PotionPrice();
	if (Potions())
		ComeBack(PayPotion, Revive);
	else if (FileSaveData::Me->GProperty.Diamond < price)
		OfferDiamonds();
	else
		ComeBack(price > 0 ? PayDiamonds : PayNothing, Revive, price);
}

/// Healthy and fed, at home; while that is attacked, where he defends it.
void DeadPanel::WakeUp() {
	HeroInfo &hero = *PlayerData::GetHero();
	hero.heroState.IsSleep = false; // he may have fallen in his bed
	Heal();
	EnterGameModule::ContinueGame(false);
	LoadPanel::ClosePanel("DeadPanel");
	// Read before the jump, so that the place reported is the one where he died.
	if (auto *place = CSV::instance_def::Find(hero.MoveState.MapID))
		TalkingDataMoudle::GameMonitorByKeyValuePair("死亡场景", "名称", DescFormat::GetDesc(place->instance_name()));
	MapJumpModule::MapJump(InvasionRecords::IsRunning() ? MapIds::InvadedHome : MapIds::Home, true);
	Open<OpenEyesPanel>();
}

void DeadPanel::Revive() {
	// SetBtn names a loss only while this is above zero, so the next death screen does not mention
	// the old one again.
	PlayerData::GetHero()->DeadInfo.DeleteHp = 0;
	WakeUp();
}

/// Each time costs a tenth of his health, down to a limit.
void DeadPanel::ReviveWeaker() {
	// The cast cuts the fraction off: a maximum of 155 gives 15, and one below 10 gives 0.
	LoseMaxHp(int(0.1f * Hero::GetHeroMaxHp()));
	WakeUp();
	// WakeUp opens this panel, so the callback can only be set afterwards, and only if the panel
	// did open.
	if (OpenEyesPanel::Me)
		OpenEyesPanel::Me->SetCallBack([] { GameInfoData::Me->noviceBenefit->PushTrigger_Relive(); });
}

// Farewell

void DeadPanel::GiveUp() {
	if (!FileSaveData::Me->IsUsed(FileSaveData::Me->ReadSaveID)) return;
	static constexpr auto Ask = [](int question, std::function<void()> then) {
		if (auto panel = Open<SecondaryConfirmationPanel>())
			panel->Init(Word(question), [then](bool isSure) {
				if (isSure) then();
			});
	};
	// The second question opens a frame after the first is answered, outside that panel's own
	// callback. Both have to be confirmed before anything is deleted.
	Ask(3644, [] { TimeSchedule::Me->DelayCallbackByFrame(1, [] { Ask(3721, DeleteGame); }); });
}

void DeadPanel::DeleteGame() {
	// Boxes and scores are read from the present game, so both steps stand before the slot is
	// deleted and PlayerData is cleared.
	GameInfoData::Me->Inheritance->PassOn();
	ServicesDataMethod::ReportAllScoreByRankInfo(PlayerData::Me->RankInfoList); // the account's, and not told yet
	FileSaveData::DeleteSlot(FileSaveData::Me->ReadSaveID);
	TimeSchedule::Me->StopTimeRun();
	TimeSchedule::Me->StopCoroutines();
	MainApp::Me->GameReopen();
	LoadPanel::CloseAll(&Screen::isMap);
	LoadPanel::ClearPanel();
	// A story that waited until he lives again ends with him.
	for (auto *panel :
	     {"MainPanel", "DeadPanel", "TaskProgressHintPanel", "PropInfoPanel", "HintPlotPanel", "PlotPanel"})
		LoadPanel::ClosePanel(panel);
	Open<SelectPeoplePanel>(); // while he lies dead, it would come to lie above all that it opens
	PlayerData::Clear();
	ServicesDataMethod::ZipFileToUp(); // or he would live on on other devices
	if (!AudioPanel::Me) return;
	AudioPanel::Me->SetMenuAudio();
	AudioPanel::Me->InitWeatherSound(); // his island is silent
}
