/*
 * Runs the character sheet as a whole: it puts five pages on its own node, and Init switches
 * between the tabs, shows the parts a tab needs, lets the page fill itself and renews tags and
 * currency. The buttons that lead to other screens, with their locks and red points, are handled
 * here too. Frame spreads the regular work over three frames in turn, and the slow checks for red
 * points run in a coroutine. The methods at the end pass calls from other screens on to the pages.
 */
#include "game/items/sheet/PlayerInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/items/sheet/BagPage.h"
#include "game/items/sheet/HeroPage.h"
#include "game/items/sheet/LooksPage.h"
#include "game/items/sheet/PetsPage.h"
#include "game/items/sheet/RolesPage.h"
#include "game/items/warehouse/PropWarehousePanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/ChangeRolePanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(PlayerInfoPanel)
SCREEN(PlayerInfoPanel, .taps = Screen::Guided,
       .parts = {{"Content/BG/1/Left/1/Function/AecaneWeapon", Screen::Free},
                 {"Content/BG/1/Left/2", Screen::Free},
                 {"Content/BG/1/Right/4", Screen::Free},
                 {"Content/BG/2", Screen::Free},
                 {"Content/BG/3", Screen::Free},
                 {"LotSizeSaleUI", Screen::Free},
                 {"FreeHintUI", Screen::Free}},
       .world = Screen::SlowAsMenu)

static constexpr const char *Functions = "Content/BG/1/Left/1/Function/";

static ExplorationSchedule &Schedule() { return *PlayerData::Me->explorationSchedule; }
static TechnologySystem &Science() { return *GameInfoData::Me->technologySystem; }

/// A weapon that the player has not looked at, or no room for the next one.
static bool HasArcaneNews() {
	return Entry::ArcaneWeaponManager::IsShowRedPoint || Entry::ArcaneWeaponWarehouse::Instance->WarehouseIsFull();
}

void PlayerInfoPanel::Created() {
	heroPage = node->Add<HeroPage>();
	bagPage = node->Add<BagPage>();
	petsPage = node->Add<PetsPage>();
	looksPage = node->Add<LooksPage>();
	rolesPage = node->Add<RolesPage>();
	// Whoever already has such equipment counts as having unlocked it. WaitForForeverEquip waits
	// for this very flag before it takes the lock off the button.
	if (!GameInfoData::Me->foreverEquipSystem->ForeverEquipBag.empty()) Schedule().IsUnLockForeverEquip = true;

	// The tags are named by their numbers, and OnClickTag turns the name back into the number for
	// Init.
	for (int tag = Information; tag <= Warehouse; tag++)
		OnClick("Content/Tag/" + AsText(tag), &PlayerInfoPanel::OnClickTag);
	OnClick("Content/Property/Ret", &PlayerInfoPanel::OnClickRet);
	OnClick("Content/BG/1/Left/1/Function/Foeverequip", &PlayerInfoPanel::OnClickForeverEquipBtn);
	OnClick("Content/BG/1/Left/1/Function/Science", &PlayerInfoPanel::OnClickScienceCity);
	OnClick("Content/BG/1/Left/1/Function/DebrisCollect", &PlayerInfoPanel::OnClickDebrisCollect);
	OnClick("Content/BG/1/Left/1/Function/AecaneWeapon", &PlayerInfoPanel::OnClickAecaneWeapon);
	OnClick("Content/BG/1/Left/1/DailyBuff", &PlayerInfoPanel::OnClickDailyBuff);
}

void PlayerInfoPanel::FirstFrame() {
	NodeRef functions = At("Content/BG/1/Left/1/Function");
	const std::pair<const char *, int> captions[] = {
	    {"Foeverequip", 9710}, {"Science", 2140}, {"DebrisCollect", 2619}, {"AecaneWeapon", 3700}};
	for (auto [button, text] : captions) functions->At(button)->Find<Text>("Text")->text = Word(text);
	SetScienceRedHint();
	if (Science().IsLookOpenHlot) functions->At("Science/Lock")->Show(false);
	functions->At("DebrisCollect/RedPoint")->Show(DebrisCollectModule::IsHaveActivateModule());
	functions->At("AecaneWeapon/RedPoint")->Show(HasArcaneNews());
	functions->At("AecaneWeapon/Lock")->Show(!Entry::ArcaneWeaponManager::IsEnable());
	// The button may be unlocked while the sheet is open, so its lock is left to a coroutine and
	// not settled here.
	Run(WaitForForeverEquip());
}

void PlayerInfoPanel::Init(int IntoTag) {
	if (IntoTag == Warehouse) {
		Open<Warehouse::PropWarehousePanel>();
		// The warehouse is a screen of its own. If it did not open, the sheet stays on the tab it
		// had; it closes only once the other is there.
		if (!LoadPanel::PanelIsActive("PropWarehousePanel")) return;
		// A hasty finger may have opened one of these, whose buttons do nothing without this screen.
		for (const char *above : {"PropInfoPanel", "BagEquipListPanel"}) LoadPanel::ClosePanel(above);
		LoadPanel::ClosePanel(node);
		return;
	}
	// This compares with the tab that is being left, so it has to come before NowTagID is
	// overwritten.
	if (IntoTag != Bag && NowTagID == Bag) bagPage->Clear();
	NowTagID = IntoTag;
	// The comparisons rely on the order of the tags: those before RoleSkins share this part, and a
	// new tag has to be put in with that in mind.
	At("Content/BG/1")->Show(IntoTag < RoleSkins);
	At("Content/BG/2")->Show(IntoTag == RoleSkins || IntoTag == HeadFrames);
	At("Content/BG/3")->Show(IntoTag == Roles);
	// These tabs stand beside the hero's left page; petsPage->Open replaces it with the list of
	// pets. InitLeft_1 also writes the vitals, which the tab with the attributes needs.
	if (IntoTag >= Information && IntoTag <= Bag) heroPage->InitLeft_1();
	if (IntoTag == Information) heroPage->InitRight_1();
	if (IntoTag == Attributes) heroPage->InitRight_2();
	if (IntoTag == Bag) bagPage->InitRight_3();
	if (IntoTag == Pets) petsPage->Open();
	if (IntoTag == RoleSkins || IntoTag == HeadFrames) looksPage->Open(IntoTag == HeadFrames);
	if (IntoTag == Roles) rolesPage->InitRoleUI();
	SetTags();
	SetProperty();
	// A question about setting a pet free does not stay open over another tab.
	At("FreeHintUI")->Show(false);
}

void PlayerInfoPanel::SetTags() {
	// The index is the tag minus 1, so the order has to follow the tag numbers, with one entry for
	// each up to Warehouse.
	constexpr int Names[] = {93, 94, 95, 96, 465, 466, 433, 3042};
	for (int tag = Information; tag <= Warehouse; tag++) {
		NodeRef button = At("Content/Tag/" + AsText(tag));
		button->Find<Text>("Text")->text = Word(Names[tag - 1]);
		button->Find<Image>("")->sprite = LoadSprite::GetCommen(tag == NowTagID ? "TagBG_2" : "TagBG_1");
	}
	if (NowTagID < Information) return;
	// The sums give the same texts as Names: 92 + 2 is 94, its second entry, and 460 + 6 is 466,
	// its sixth. Roles has a title of its own, which differs from the text on its tag.
	SetText("Content/BG/Title", Word(NowTagID == Roles ? 1614 : NowTagID < RoleSkins ? 92 + NowTagID : 460 + NowTagID));
}

void PlayerInfoPanel::SetProperty() {
	constexpr float High = 650;
	NodeRef parent = node->Parent();
	// The bar exists in two forms, chosen by the height of the parent: 650 still takes the first
	// and 651 the second. Only the chosen one is filled, so this has to run again when the height
	// changes.
	bool isHigh = parent && parent->Size().y > High;
	At("Content/Property/1")->Show(!isHigh);
	At("Content/Property/2")->Show(isHigh);
	NodeRef bar = At(isHigh ? "Content/Property/2" : "Content/Property/1");
	bar->Find<Text>("Gold/Num")->text = AsText(PlayerData::GetHero()->Gold);
	bar->Find<Text>("Diamond/Num")->text = DiamondCount::Text();
}

void PlayerInfoPanel::OnClickTag(NodeRef tag) { Init(ToInt(tag->name)); }

void PlayerInfoPanel::OnClickChangeRoleBtn() { Open<ChangeRolePanel>(); }

void PlayerInfoPanel::OnClickRet() { LoadPanel::ClosePanel("PlayerInfoPanel"); }

// What leads on to other screens

static void OpenOrTell(bool isOpen, const char *panel, int refusal) {
	if (isOpen)
		LoadPanel::AddPanel(panel);
	else
		Toast(refusal);
}

void PlayerInfoPanel::OnClickForeverEquipBtn() {
	OpenOrTell(Schedule().IsUnLockForeverEquip, "ForeverEquipMainPanel", 1924);
}

void PlayerInfoPanel::OnClickScienceCity() { OpenOrTell(Science().IsLookOpenHlot, "ArmorPanel", 2057); }

void PlayerInfoPanel::OnClickDebrisCollect() {
	LoadPanel::AddPanel("DebrisCollectPanel");
	TalkingDataMoudle::GameEventMonitorNullPara("点图鉴收集");
}

void PlayerInfoPanel::OnClickAecaneWeapon() {
	bool isOpen = Entry::ArcaneWeaponManager::IsEnable();
	// A locked button always answers with its refusal; ListenMouseClick is asked only when the
	// panel would really open.
	if (!isOpen || ListenMouseClick::GetButtonIsCanClick()) OpenOrTell(isOpen, "ArcaneWeaponPanel", 3719);
}

void PlayerInfoPanel::OnClickDailyBuff() { LoadPanel::AddPanel("DailyBuffShowPanel"); }

// Red points

Task PlayerInfoPanel::WaitForForeverEquip() {
	// Looks for the first time one frame later and then in each frame until the flag is set, so
	// the lock goes without the sheet being opened again.
	do co_await NextFrame();
	while (!Schedule().IsUnLockForeverEquip);
	SetForevementRedHint();
}

void PlayerInfoPanel::SetForevementRedHint() {
	if (!Schedule().IsUnLockForeverEquip) return;
	NodeRef button = At("Content/BG/1/Left/1/Function/Foeverequip");
	button->At("Lock")->Show(false);
	// The red point stays until the guide has been finished, and not merely until the first look.
	button->At("RedPoint")->Show(!Schedule().IsFinishForeverEquipGuide);
}

void PlayerInfoPanel::SetScienceRedHint() {
	At("Content/BG/1/Left/1/Function/Science/RedPoint")->Show(Science().IsLookOpenHlot && !Science().IsIntoArmor);
}

/// Looking through all collections takes a while, so each check has a frame of its own.
Task PlayerInfoPanel::UpdateRedPoints() {
	bool isNew = DebrisCollectModule::IsHaveActivateModule();
	co_await Frames(3);
	// The later checks are left out when the first has already found something. The result is kept
	// in isNew across the waits and shown only when all of them are done.
	if (!isNew) isNew = DebrisCollectModule::ModuleIsHaveProp(0) || TalismanModule::IsShowRedPoint();
	co_await Frames(4);
	At(std::string(Functions) + "DebrisCollect/RedPoint")->Show(isNew);
	co_await NextFrame();
	At(std::string(Functions) + "AecaneWeapon/RedPoint")->Show(HasArcaneNews());
	// Set last, so that Frame can tell that this round is over before it starts the next one
	// early.
	updateRedPointFinish = true;
}

/// Its title needs room above it, but in a low window it is small enough to stand in the middle.
void PlayerInfoPanel::PlaceContent() {
	constexpr float Short = 634, BelowTheMiddle = 18;
	At("Content")->SetLocalPos({0, Canvas::Size().y < Short ? 0 : -BelowTheMiddle});
}

void PlayerInfoPanel::Frame() {
	PlaceContent(); // the window can change
	// Each of the three tasks gets every third frame: first the currency, then the locks of looks,
	// then the red points.
	if (updateCase == 0) SetProperty();
	if (updateCase == 1 && (NowTagID == RoleSkins || NowTagID == HeadFrames)) looksPage->UpdateLock();
	if (updateCase == 2) {
		// Only one step in three is added, so the timer runs at about a third of the clock's pace:
		// it reaches 0.8 after steps that come to about 2.4.
		updateRedPointTimer += Clock::Step();
		// A new round needs the last one to be finished and a pause of 0.8. At 5 it starts
		// regardless, which also gets things going when no round has finished yet.
		if (updateRedPointTimer >= 5 || (updateRedPointTimer >= 0.8f && updateRedPointFinish)) {
			updateRedPointTimer = 0;
			updateRedPointFinish = false;
			Run(UpdateRedPoints());
		}
	}
	updateCase = (updateCase + 1) % 3;
}

// For others

Vec3 PlayerInfoPanel::GetGuidePosition(int GuideID) const {
	constexpr int ChooseEquipment = 33;
	// The guide points at a cell of the bag for this one step; the other ids get the button that
	// closes the sheet.
	return GuidePanel::PositionOf(GuideID == ChooseEquipment ? bagPage->GuideCell()
	                                                         : node->Child("Content/Property/Ret"));
}

// From here on the calls go straight to pages that Created makes, so none of them may come before
// it has run.
void PlayerInfoPanel::SetBagShowTag(int TagID) { bagPage->BagShowTag = TagID; }
void PlayerInfoPanel::SetClickBagPropIndex(int index) { bagPage->SetClickBagPropIndex(index); }
std::shared_ptr<PropInfo> PlayerInfoPanel::GetClickProp() const { return bagPage->GetClickProp(); }
void PlayerInfoPanel::SellPropNum(int Num) { bagPage->SellPropNum(Num); }
void PlayerInfoPanel::UsePropNum(int Num) { bagPage->UsePropNum(Num); }
void PlayerInfoPanel::InitEquip() { heroPage->InitEquip(); }
