/*
 * Lets the player pick an offer of a hunter, set a number and exchange materials for it. Init
 * stores the map and the widget, Enter picks one of two places, InitLeft rebuilds the list for it,
 * and Choose fills the right side, whose price InitMaterial keeps up to date. Shop() makes a new
 * HunterShop from the stored map, widget and place at each call, so these must be set before it is
 * used.
 */
#include "game/modes/exploration/OutMapHunterShopPanel.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/NumFormat.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/items/info/PropInfoMain.h"
#include "game/modes/exploration/RoleController.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_normal.h"

namespace NewMap_2 {

COMPONENT_NAME(OutMapHunterShopPanel)
SCREEN(OutMapHunterShopPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"TopButton", Screen::Free}})

namespace {

enum : int { CanExchange = 224, FromTheField = 2699, FromHome = 2700, ComesHome = 2987 };
constexpr int Packs = 7; ///< a group of packs for newcomers

} // namespace

void OutMapHunterShopPanel::Created() {
	SetText("Material/Text", Word(Words::Materials));
	SetText("Button/Text", Word(Words::Exchange));
	SetText("TopButton/NewMap/Text", Word(FromTheField));
	SetText("TopButton/Normal/Text", Word(FromHome));
	OnClick("Button", &OutMapHunterShopPanel::OnClickEx);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("TopButton/NewMap", [this] { Enter(OperationPlace::NewMap); });
	OnClick("TopButton/Normal", [this] { Enter(OperationPlace::Normal); });
	OnClick("GiftBtn", [] { NoviceBenefit::SayIfNone(NoviceBenefit::PushMultipleGift(Packs, nullptr)); });
	// InitMaterial dereferences chosen, so the number may only change while an offer is chosen;
	// Choose hides the control otherwise.
	Find<CountControl>("Num")->changed.Add([this](int) { InitMaterial(); });
	if (RoleController::Me) RoleController::Me->BeginWork(this);
}

void OutMapHunterShopPanel::Init(int map, int widget) {
	mapID = map;
	widgetID = widget;
	if (auto *row = CSV::part_respond_event_def::Get(widget)) SetText("Title", DescFormat::GetDesc(row->name()));
	bool isAutumn = mapID == MapIds::AutumnMap;
	// A ShopID of 0 means that there is no second shop here. Both tabs then disappear, as one
	// alone leaves nothing to switch.
	At("TopButton/Normal")->Show(HunterShop(map, widget, OperationPlace::Normal).ShopID() != 0);
	At("TopButton/NewMap")->Show(At("TopButton/Normal")->Shown());
	if (!At("TopButton/Normal")->Shown()) {
		constexpr float Tabs = 42; // the list takes their room
		NodeRef list = At("Left");
		list->size.y += Tabs;
		// Moving by the pivot's share keeps the edge of lower y in place: with a pivot of 0.5 the
		// list grows by 42 and shifts by 21. Each further Init without tabs would add the same
		// again.
		list->offset.y += Tabs * list->pivot.y;
	}
	At("GiftBtn")->Show(isAutumn);
	if (isAutumn) Run(ShowGiftShop());
	Enter(OperationPlace::NewMap);
}

void OutMapHunterShopPanel::Enter(OperationPlace place) {
	operationPlace = place;
	ShowAsTab(At("TopButton/NewMap"), place == OperationPlace::NewMap);
	ShowAsTab(At("TopButton/Normal"), place == OperationPlace::Normal);
	InitLeft();
	Find<Scroll>("Left")->SetPosition({0, 1});
}

void OutMapHunterShopPanel::InitLeft() {
	NodeRef list = At("Left/Viewport/Content");
	for (const NodeRef &old : list->Children()) old->Remove();
	auto offers = Shop().Offers();
	for (const auto *offer : offers) {
		int type = offer->reward_auxiliary_type(), id = offer->reward_auxiliary_id(),
		    count = offer->reward_auxiliary_num();
		NodeRef cell = PanelUtil::CloneObj(At("PropItem"), list);
		// Choose finds the cell of an offer by this name.
		cell->name = AsText(offer->id());
		cell->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
		cell->Find<Text>("Icon/Num")->text = count >= 2 ? AsText(count) : "";
		cell->Find<Text>("Name")->text = PropModule::GetPropName(type, id);
		std::string kind = Word(Words::Kind) + PropModule::GetPropTypeDesc(type);
		if (type == PropType::Pet)
			kind += Word(Words::OpenBracket) + PetData::GetPetTypeDesc(id) + Word(Words::CloseBracket);
		cell->Find<Text>("Type")->text = Shop().GoesHome(*offer) ? InRed(Word(ComesHome)) : kind;
		// The pointer is kept here and in chosen, beyond the HunterShop and the list it came from,
		// so the offers themselves must outlive the panel.
		cell->Find<Button>("")->click.Add([this, offer] { Choose(offer); });
	}
	// With no offers the null hides the whole right side.
	Choose(offers.empty() ? nullptr : offers[0]);
}

void OutMapHunterShopPanel::Choose(const HunterShop::Offer *offer) {
	chosen = offer;
	// Cells that InitLeft has just removed may still be among the children, hence the test for
	// dying ones.
	for (const NodeRef &cell : At("Left/Viewport/Content")->Children())
		if (!cell->Dying()) cell->At("Click")->Show(offer && cell->name == AsText(offer->id()));
	for (const char *part : {"Right", "Material", "Num", "Limit", "Button"}) At(part)->Show(offer);
	if (!offer) return;
	PropInfoMain::ShowAny(At("Right"), offer->reward_auxiliary_type(), offer->reward_auxiliary_id());
	auto count = Find<CountControl>("Num");
	// The lower bound of 1 keeps the range valid when the player cannot pay for even one. As a
	// function, the limit follows stock and materials after an exchange.
	count->SetRange(1, [this] { return std::max(Shop().Price(*chosen, 1).TimesMet(Shop().Left(*chosen)), 1); });
	count->Set(1);
	InitMaterial();
}

void OutMapHunterShopPanel::InitMaterial() {
	int left = Shop().Left(*chosen);
	// The look of the button depends on the stock alone, not on whether the player can pay.
	ShowAsReady(At("Button"), left > 0);
	// NumFormat::Largest stands for a stock without limit and is shown as a word.
	SetText("Limit", Word(CanExchange) + (left == NumFormat::Largest ? Word(Words::Unlimited) : AsText(left)));
	Find<CostList>("Material/Costs")->Show(Shop().Price(*chosen, Find<CountControl>("Num")->CountInRange()));
}

void OutMapHunterShopPanel::OnClickEx() {
	if (!chosen) return;
	if (Shop().Left(*chosen) < 1) return Toast(Words::BoughtAll);
	Shop().Exchange(*chosen, Find<CountControl>("Num")->Count());
	// The number starts afresh before InitMaterial reads it, so the price and the remaining stock
	// match what can be exchanged next.
	Find<CountControl>("Num")->StartAnew();
	InitMaterial();
}

Task OutMapHunterShopPanel::ShowGiftShop() {
	constexpr int Chances = 10000;
	co_await Seconds(0.5f);
	// The probability counts in ten-thousandths: at 500 the rolls 1 to 499 open the offer.
	// MayInterrupt is asked after the wait, so it judges the moment of the offer.
	if (NoviceBenefit::MayInterrupt() && Random::Range(1, Chances) < NoviceBenefit::PushMultipleGiftProbability(Packs))
		NoviceBenefit::PushMultipleGift(Packs, nullptr);
}

} // namespace NewMap_2
