/*
 * Lets the player choose the role for a new game, or buy a locked one. InitUnitList makes a card
 * for each initial role and names it by the role's id; ClickUnitID holds the choice, which
 * scrolling or tapping changes before UpdateTick redraws the marks. OnClickBtn then starts the
 * game with an unlocked role, while a tap on a locked card opens the purchase dialog. A delivery
 * builds the cards again, with their locks set by what is owned then.
 */
#include "game/login/title/SelectPeoplePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/login/channels/AndroidLoginState.h"
#include "game/login/title/StartUIPanel.h"
#include "game/login/title/StoryPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/NowScrollItemTips.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Hero.h"
#include "game/units/hero/RoleChange.h"
#include "tables/role_def.h"

Global<Ref<SelectPeoplePanel>> SelectPeoplePanel::Me;

COMPONENT_NAME(SelectPeoplePanel)

static constexpr const char *Content = "UnitList/Viewport/Content";
static constexpr int FunctionGoods = 2; ///< the shop that sells roles

void SelectPeoplePanel::Created() {
	Me = this;
	OnClick("True", &SelectPeoplePanel::OnClickBtn);
	OnClick("Ret", &SelectPeoplePanel::OnClickRet);
	OnClick("ConfirmedUI/True", &SelectPeoplePanel::OnClickConfirmedTrue);
	OnClick("ConfirmedUI/False", &SelectPeoplePanel::OnClickConfirmedFalse);
	auto pages = Find<NowScrollItemTips>("UnitList");
	OnClick("Left", [pages] { pages->ClickLift(); });
	OnClick("Right", [pages] { pages->ClickRight(); });
	SetText("Title", Word(181));
	SetText("True/Text", Word(183));
	// Drawn once for the panel: the cards show it and CreateHero gets the same one, so it must not
	// change when the list is built again.
	DigitalName = Format("{0}-{1}", RandomUtil::Range(100, 1000), RandomUtil::Range(1, 10000));
	At("ConfirmedUI")->Show(false);
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { InitUnitList(); });
}

void SelectPeoplePanel::FirstFrame() {
	InitUnitList();
	// Needs the cards, since the right arrow depends on their number.
	ShowArrows(0);
	TalkingDataMoudle::GameEventMonitorNullPara("进入角色选择");
}

void SelectPeoplePanel::InitUnitList() {
	Util::RemoveChildren(At(Content));
	for (auto &role : CSV::role_def::ms_table) {
		if (role.initial_role() != 1) continue;
		// Only the first filling chooses, and takes the first initial role. When the list is built
		// again after a purchase, the earlier choice stays.
		if (ClickUnitID == 0) ClickUnitID = role.id();
		AddUnit(role);
	}
	// The widget keeps this function, so it holds a Ref and checks that the panel is still there.
	Find<NowScrollItemTips>("UnitList")->getScrollItemTips = [self = Ref(this)](int page) {
		if (self) self->SetScrollTips(page);
	};
	UpdateTick();
}

void SelectPeoplePanel::AddUnit(const CSV::role_def &role) {
	NodeRef unit = Util::CloneObj(At("UnitItem"), At(Content));
	unit->name = AsText(role.id());
	auto show = [&](const char *path, std::string text) { unit->Find<Text>(path)->text = std::move(text); };
	unit->Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadRound(role.id());
	show("ID/1", Word(70));
	show("ID/2", DigitalName);
	show("Job/1", Word(71));
	show("Job/2", DescFormat::GetDesc(role.role_career()));
	show("Name/1", Word(72));
	show("Name/2", DescFormat::GetDesc(role.role_name()));
	show("Sex/1", Word(Words::Sex));
	show("Sex/2", Word(role.sex_id() == 1 ? 84 : 85));
	show("SpecialTitle", Word(599));
	show("Special", DescFormat::GetDesc(role.special_skill_desc()));
	show("InfoTitle", Word(600));
	show("Info", DescFormat::GetDesc(role.role_desc()));

	// IsLocked reads this node and not the ownership itself, so it has to be set before UpdateTick
	// runs.
	unit->At("Lock")->Show(!RoleChange::IsOwned(role.id()));
	NodeRef button = unit->At("Button");
	button->Find<Button>("")->click.Add([self = Ref(this), button] {
		if (self) self->OnClickUnit(button);
	});
}

NodeRef SelectPeoplePanel::Unit() const { return At(Content)->Child(AsText(ClickUnitID)); }

// Without a card for the choice the answer is false, so OnClickBtn checks Unit() first.
bool SelectPeoplePanel::IsLocked() const { return Unit() && Unit()->At("Lock")->Shown(); }

void SelectPeoplePanel::SetScrollTips(int index) {
	// The card's name leads from the page number back to the role. A page without a card leaves
	// the choice as it is.
	if (NodeRef unit = At(Content)->Child(index)) ClickUnitID = ToInt(unit->name);
	ShowArrows(index);
	UpdateTick();
}

void SelectPeoplePanel::ShowArrows(int index) {
	// With three cards, page 0 shows only the right arrow, page 1 both, and page 2 only the left
	// one.
	At("Left")->Show(index > 0);
	At("Right")->Show(index < At(Content)->Count() - 1);
}

void SelectPeoplePanel::UpdateTick() {
	for (const NodeRef &unit : At(Content)->Children()) unit->At("Tick")->Show(unit->name == AsText(ClickUnitID));
	ShowAsReady(At("True"), !IsLocked());
}

void SelectPeoplePanel::OnClickBtn() {
	if (!Unit()) return;
	if (IsLocked()) return Toast(601);
	Open<StoryPanel>();
	PlayerData::Clear(); // nothing of a game played before passes into the new one
	// Has to come after Clear, or the new hero would be cleared away with the old game.
	Hero::CreateHero(0, ClickUnitID, DigitalName);
	LoadPanel::ClosePanel(node);
}

void SelectPeoplePanel::OnClickRet() {
	LoadPanel::ClosePanel(node);
	if (auto panel = Open<StartUIPanel>()) panel->ShowStartUI();
}

void SelectPeoplePanel::OnClickUnit(NodeRef button) {
	// Climbs from the button to the nearest node above it that has a name, since the card's name
	// is the role's id.
	NodeRef unit = button->Parent();
	while (unit->name.empty()) unit = unit->Parent();
	ClickUnitID = ToInt(unit->name);
	UpdateTick();
	// A role that is owned is only chosen; the dialog is for locked ones.
	if (!IsLocked()) return;
	const auto *role = CSV::role_def::Get(ClickUnitID);
	// 3 asks for the price, the same number as AskPrice in ProductID.cpp.
	int price = ToInt(ShopModule::GetShopInfo(FunctionGoods, role->initial_role_pay_id(), 3));
	SetText("ConfirmedUI/Text",
	        Format(Word(Words::BuyThisFor), Selling::Money(price), DescFormat::GetDesc(role->role_name()), 1));
	SetText("ConfirmedUI/True/Text", Word(Words::Confirm));
	SetText("ConfirmedUI/False/Text", Word(Words::Cancel));
	At("ConfirmedUI")->Show(true);
}

void SelectPeoplePanel::OnClickConfirmedTrue() {
	// The order id is stored before the shop is asked, so it is already in place when the purchase
	// begins.
	FileSaveData::Me->GSystem.OrderForm = TalkingDataMoudle::CreateOrderID();
	AndroidLoginState::IsCanBuyShop(FunctionGoods, CSV::role_def::Get(ClickUnitID)->initial_role_pay_id());
	// The dialog goes away without waiting for the purchase. The lock goes later, when `delivered`
	// has the list built again.
	OnClickConfirmedFalse();
}

void SelectPeoplePanel::OnClickConfirmedFalse() { At("ConfirmedUI")->Show(false); }
