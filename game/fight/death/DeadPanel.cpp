#include "game/fight/death/DeadPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/death/Inheritance.h"
#include "game/fight/death/InheritancePanel.h"
#include "game/home/buildings/OpenEyesPanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/login/title/SelectPeoplePanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/HeroName.h"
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
static const Screen::Of<DeadPanel>
    screen({.world = Screen::Still, .settlesDeath = true, .haltsHero = true, .stays = true});

static constexpr int Potion = 10081, PerfectPotion = 10093;

static int Potions() { return BackpackModule::GetPropNum(PropType::Material, Potion); }
static std::string PotionCount() {
	return PropModule::GetPropName(PropType::Material, Potion) + Word(45) + AsText(Potions());
}
/// In diamonds; 0 when the shop does not sell it.
static int PotionPrice() { return ToInt(ShopModule::GetShopInfo(4, 400, 3)); }

static void PayNothing(std::function<void()> paid) { paid(); }

static std::string BuffName(int id) {
	auto *buff = CSV::role_attribute_buff::Find(id);
	return buff ? DescFormat::GetDesc(buff->attri_buff_name()) : "";
}

void DeadPanel::Created() {
	Me = this;
	hero = PlayerData::GetHero();
	ShowHero();
	ShowReason();
	SetBtn();
	LoadPanel::ClearPanel();

	OnClick("NormalResurgence", [] { ComeBack(PayNothing, ReviveWeaker); });
	OnClick("PropResurgence", &DeadPanel::ReviveByProp);
	OnClick("NondestructiveResurgence", [] { ComeBack(PayNothing, Revive); });
	OnClick("FunctionRelive", [] { GameInfoData::Me->noviceBenefit->PushTrigger_NonRelive(); });
	OnClick("SeleteProp", [this] { At("SeletePropUI")->Show(true); });
	OnClick("ReliveButton/Reopen", &DeadPanel::GiveUp);
	OnClick("ReliveButton/Prop", &DeadPanel::ReviveByPropOnly);
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { SetBtn(); });
}

// What happened

void DeadPanel::ShowHero() {
	Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadRound(hero->ID);
	SetText("Name", Format(Word(194), HeroName(*hero)));
	SetText("Desc", Format(Word(195), PlayerData::Me->timeUpdateInfo->LastUpdateDay));

	const LifeAttribState &state = hero->lifeAttribState;
	const std::string values[] = {"0", BuffName(state.VigorState), BuffName(state.FoodState)};
	SetText("Attrib/Title", Word(196));
	for (int id = Attributes::Hp; id <= Attributes::Food; id++) {
		auto *attribute = CSV::role_attribute_def::Get(id);
		SetText("Attrib/" + AsText(id),
		        (attribute ? DescFormat::GetDesc(attribute->attribute_name()) : "") + Word(45) + values[id - 1]);
	}
	SetText("PunishmentDesc/1",
	        InFirstHundredDays() ? Word(3645) : Word(3774) + AsText(hero->DeadInfo.DeleteHp) + "," + Word(199));
}

void DeadPanel::ShowReason() {
	std::vector<std::string> reasons;
	for (auto &[id, buff] : hero->BuffDic)
		if (auto *row = CSV::role_attribute_buff::Find(ToInt(id)); row && row->is_disp() == 1)
			reasons.push_back(DescFormat::GetDesc(row->attri_buff_name()));
	if (!hero->DeadInfo.Reason.empty()) reasons.push_back(hero->DeadInfo.Reason);
	std::string text = Format(Word(201), Join(reasons, DescFormat::GetDesc("、#、#, ")));

	auto name = [](auto *monster) { return monster ? DescFormat::GetDesc(monster->monster_name()) : ""; };
	int killer = hero->DeadInfo.MonsterID;
	std::string killerName = !killer                 ? ""
	                         : hero->DeadInfo.IsBoss ? name(CSV::monster_riddle_def::Find(killer))
	                                                 : name(CSV::monster_def::Find(killer));
	if (!killerName.empty()) text += (reasons.empty() ? "" : Word(606)) + Format(Word(202), killerName);
	SetText("State/Title", Word(197));
	SetText("State/1", text);
}

// The ways back

bool DeadPanel::InFirstHundredDays() const {
	return GameInfoData::Me->Inheritance->IsEnable && PlayerData::GetWorldInfo()->Day() <= 99;
}

void DeadPanel::SetBtn() {
	bool isUnharmed = FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection;
	bool isEarly = !isUnharmed && InFirstHundredDays(), isLater = !isUnharmed && !isEarly;
	At("NondestructiveResurgence")->Show(isUnharmed);
	At("NormalResurgence")->Show(isLater);
	At("PropResurgence")->Show(isLater);
	At("ReliveButton")->Show(isEarly);
	At("FunctionRelive")->Show(!isUnharmed && ShopModule::HasStore());

	At("SeleteProp")->Show(!isUnharmed && BackpackModule::GetPropNum(PropType::Material, PerfectPotion) > 0);

	SetText("SeleteProp/Text", Word(3708));
	SetText("NondestructiveResurgence/Text", Word(376));
	SetText("NormalResurgence/Text", Word(225));
	SetText("NormalResurgence/Hint", Format(Word(200), "10%"));
	SetText("PropResurgence/Text", Word(226));
	SetText("FunctionRelive/Text", Word(2232));
	SetText("FunctionRelive/Hint", Word(2233));
	SetText("ReliveButton/Reopen/Text", Word(3638));
	SetText("ReliveButton/Prop/Text", Word(3640));
	SetText("ReliveButton/Prop/Hint", Potions() ? PotionCount() : InRed(PotionCount()));
	At("PropResurgence/Diamond")->Show(Potions() == 0);
	SetText("PropResurgence/Diamond/Num", AsText(PotionPrice()));
	SetText("PropResurgence/Hint", "");
}

void DeadPanel::Frame() {
	if (Potions()) SetText("PropResurgence/Hint", PotionCount());
}

void DeadPanel::ComeBack(Payment pay, void (*wake)()) {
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
	panel->SetReplace(true, [pay, wake](int index) {
		pay([wake, index] {
			Boxes()->ReplaceInheritanceData(index, NewBox());
			wake();
		});
	});
}

void DeadPanel::PayPotion(std::function<void()> paid) {
	BackpackModule::DeleteProp(PropType::Material, Potion, 1);
	paid();
}

/// What a potion costs.
static void PayDiamonds(std::function<void()> paid) {
	Purchase::PayDiamonds(PotionPrice(), "钻石复活", std::move(paid));
}

static void OpenShop(int tab, int page) {
	if (auto panel = Open<ShopPanel>()) panel->Init(tab, page, 0);
}

void DeadPanel::ReviveByPropOnly() {
	if (Potions())
		ComeBack(PayPotion, Revive);
	else
		OpenShop(3, 3);
}

void DeadPanel::ReviveByProp() {
	int price = PotionPrice();
	if (Potions())
		ComeBack(PayPotion, Revive);
	else if (FileSaveData::Me->GProperty.Diamond < price)
		OpenShop(5, 0);
	else
		ComeBack(price > 0 ? PayDiamonds : PayNothing, Revive);
}

/// Healthy and fed, at home.
static void WakeUp() {
	HeroInfo &hero = *PlayerData::GetHero();
	hero.DeadInfo.MonsterID = 0;
	hero.Hp = std::trunc(Hero::GetHeroAttrib(Attributes::Hp));
	hero.Vigor = std::trunc(Hero::GetHeroAttrib(Attributes::Vigour));
	hero.Food = std::trunc(Hero::GetHeroAttrib(Attributes::Food));
	hero.inner_injury = hero.outer_injury = 0;
	if (MainPanel::Me) {
		MainPanel::Me->UpdateAttrib_Food(-1);
		MainPanel::Me->UpdateAttrib_Hp(-1);
		MainPanel::Me->UpdateAttrib_Vigor(-1);
	}
	EnterGameModule::ContinueGame(false);
	LoadPanel::ClosePanel("DeadPanel");
	if (auto *place = CSV::instance_def::Find(hero.MoveState.MapID))
		TalkingDataMoudle::GameMonitorByKeyValuePair("死亡场景", "名称", DescFormat::GetDesc(place->instance_name()));
	MapJumpModule::MapJump(1000, true);
	Open<OpenEyesPanel>();
}

void DeadPanel::Revive() {
	PlayerData::GetHero()->DeadInfo.DeleteHp = 0;
	WakeUp();
}

/// Each time costs a tenth of his health, down to a limit.
void DeadPanel::ReviveWeaker() {
	int &lost = PlayerData::GetHero()->DeadInfo.DeleteHp;
	float highest = Hero::GetHeroMaxHp();
	auto *row = CSV::revival_def::Get(1);
	lost += int(0.1f * highest);
	if (row && highest - float(lost) < float(row->limit_hp())) lost = int(highest) - row->limit_hp();
	WakeUp();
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
	Ask(3644, [] { TimeSchedule::Me->DelayCallbackByFrame(1, [] { Ask(3721, DeleteGame); }); });
}

void DeadPanel::DeleteGame() {
	FileSaveData::DeleteSlot(FileSaveData::Me->ReadSaveID);
	TimeSchedule::Me->StopTimeRun();
	MainApp::Me->GameReopen();
	Open<SelectPeoplePanel>();
	LoadPanel::CloseAll(&Screen::isMap);
	for (auto *panel : {"StartUIPanel", "MainPanel", "DeadPanel"}) LoadPanel::ClosePanel(panel);
	GameInfoData::Me->Inheritance->PassOn();
	PlayerData::Clear();
}
