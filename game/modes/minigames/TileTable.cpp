/*
 * Puts one level on the screen and plays it: Deal makes a new ThreeConsumerBase and draws its
 * board and rack, and every tap after that changes that game first and the views afterwards. A
 * tapped card goes into the rack, where complete sets are cleared and may set off an effect of
 * their own. A tool either spends a use or, when there is none, opens an offer, whose gift comes
 * back through the listener that Created adds. The screen decides through its callbacks which taps
 * count and what follows from them. There is no game before the first Deal, so that has to come
 * before any tap or tool.
 */
#include "game/modes/minigames/TileTable.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/minigames/ToolHelp.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/ui/Toast.h"
#include "tables/remove_card_def.h"
#include "tables/remove_stack_def.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(TileTable)

using enum AdvertisementType;

namespace {
constexpr const char *Board = "Cards", *Row = "MoveOutCards", *Slot = "Slot/Scroll View/Viewport/Content";
constexpr size_t ToolButtons = 3;
constexpr int MovedOutAtOnce = 3;
enum : int { TwoMoreUses = 15962, OneMorePlace };
} // namespace

void TileTable::Created() {
	views = CardViews(At("CardItem"));
	OnClick("Slot/Help", [this] { Find<ToolHelp>("PropIntroduceUI")->Show(Tools()); });
	OnClick("Slot/AddBtn", [this] { OfferTool(ThreeConsumerBase::MoreRoom); });
	ClearAdData();
	// The gift does not say which tool it is for; AttribID does, which OfferTool wrote when it
	// made the offer. It is read only for gifts of this table's own type. The buttons are drawn
	// before the tool is tried, because OnClickFunction can return early and would then leave the
	// old counts on show.
	Aids::given->Add(*this, [this](AdvertisementType type) {
		int tool = PlayerData::Me->ThisAdvertisementInfo->AttribID;
		if (type != 三消道具) return;
		if (tool == ThreeConsumerBase::MoreRoom) return Capacity();
		InitFunctionBtn(); // it may have nothing to act on yet
		OnClickFunction(tool);
	});
}

/// The offers count from zero for each visit.
void TileTable::ClearAdData() {
	for (auto type : {三消道具, 三消复活, 三消重置}) {
		PlayerData::Me->ThisAdvertisementInfo->LookAdEventDic.Erase(AsText(int(type)));
		GameInfoData::Me->shareMassage->ShareEventDic.Erase(AsText(int(type)));
	}
}

// A level without a row in the table is shown at scale 1 and has no tools.
void TileTable::Deal(int level) {
	this->level = level;
	game = std::make_unique<ThreeConsumerBase>(level);
	game->CreateLevel();
	auto *row = CSV::remove_stack_def::Find(level);
	float scale = row ? row->camera() : 1;
	for (const char *place : {Board, Row}) At(place)->scale = {scale, scale, 1};
	// Neither InitCardPile nor InitSlot draws this row, so cards of the last board would stay in
	// it.
	Util::RemoveChildren(At(Row));
	// This has to come before InitSlot, which takes the width of the rack from the number of
	// places.
	if (paidRoom()) game->AddBox();
	At("Slot/AddBtn")->Show(!paidRoom());
	InitCardPile();
	InitSlot();
	InitFunctionBtn();
}

// The cards

void TileTable::InitCardPile() {
	dealt();
	views.InitCardPile(At(Board), game->PileOfCards, [this](const Card &card) { OnClickCardItem(card); });
}

/// The rack is as wide as the places in it.
void TileTable::InitSlot() {
	// With 7 places the rack is 7 * 66 + 32 = 494 wide.
	constexpr float Place = 66, Frame = 32;
	views.InitSlot(At(Slot), game->CardSlots);
	At("Slot")->size.x = float(game->GetMaxNoxNum()) * Place + Frame;
}

void TileTable::InitMoveOutCard() {
	// Which cards can be tapped is worked out before the row is drawn.
	game->CheckCardIsLook();
	views.InitMoveOutCard(At(Row), game->MoveOutCard, [this](const Card &card) { OnClickCardItem(card); });
	InitSlot();
}

// A covered or used card is passed over without a call of moved. Otherwise the card must be in the
// rack before Expunged looks for complete sets, and the rack is drawn last, when the sets are
// gone.
void TileTable::OnClickCardItem(const Card &card) {
	if (refusesCard() || !card->IsCanLook || card->IsUse) return;
	game->PutInSlot(card);
	game->Expunged(card->CardID, [this](int face) { ExpungedCallback(face); });
	game->CheckCardIsLook();
	InitSlot();
	moved();
}

/// Shows what a complete set of prop cards has done.
void TileTable::ExpungedCallback(int face) {
	// Effects not named here need nothing more. For a box it is enough to hide the button, since
	// OnClickCardItem draws the wider rack right afterwards.
	switch (CSV::remove_card_def::Get(face)->effect()) {
	case CardEffect::Shuffle: return InitCardPile();
	case CardEffect::MoveOut: return InitMoveOutCard();
	case CardEffect::Box: return At("Slot/AddBtn")->Show(false);
	}
}

// The tools

std::vector<int> TileTable::Tools() const {
	auto *row = CSV::remove_stack_def::Find(level);
	return row ? std::vector<int>(row->item_butt().begin(), row->item_butt().end()) : std::vector<int>();
}

void TileTable::InitFunctionBtn() {
	std::vector<int> tools = Tools();
	// Brings the list to exactly three: a level with two tools gets a 0 as its third, and that
	// button is hidden. The nodes are named from 1, the list counts from 0.
	tools.resize(ToolButtons);
	for (size_t i = 0; i < ToolButtons; i++) {
		NodeRef button = At("FunctionBtn")->At(AsText(i + 1));
		int tool = tools[i];
		button->Show(tool != 0);
		if (tool == 0) continue;
		button->Find<Image>("Icon")->sprite = LoadSprite::GetThreeConsumerFunctionBtn(tool);
		button->Find<Button>("")->click.Set([this, tool] { OnClickFunction(tool); });
		int times = ThreeConsumerBase::GetFunctionTimes(tool);
		button->At("Play")->Show(times < 1);
		button->At("Num")->Show(times >= 1);
		button->Find<Text>("Num/Text")->text = AsText(times);
	}
}

// The order of the tests matters. Without a use left the player gets the offer even if the tool
// could do nothing now, and a use is spent only after the game has said that the tool can act.
void TileTable::OnClickFunction(int FunctionID) {
	if (refusesTool()) return;
	if (ThreeConsumerBase::GetFunctionTimes(FunctionID) < 1) return OfferTool(FunctionID);
	if (!game->IsCanUsePropBtn(FunctionID)) return Toast(ThreeConsumerBase::WhyNot(FunctionID));
	ThreeConsumerBase::DeleFunctionTimes(FunctionID);
	UseFunction(FunctionID);
	InitFunctionBtn();
	moved();
}

// Touches no counts, so a caller can have the effect for nothing. Shuffling and moving out draw
// what they changed and return; the other tools go on to the common end, which works out anew
// which cards are free and draws the rack.
void TileTable::UseFunction(int FunctionID) {
	switch (FunctionID) {
	case ThreeConsumerBase::ShuffleCards: game->Shuffle(); return InitCardPile();
	case ThreeConsumerBase::MoveOut: game->MoveSlotCard(MovedOutAtOnce); return InitMoveOutCard();
	case ThreeConsumerBase::TakeBack: game->Withdraw(); break;
	case ThreeConsumerBase::FillUp: game->UseFilling(0); break;
	}
	game->CheckCardIsLook();
	InitSlot();
}

void TileTable::OfferTool(int FunctionID) {
	auto offer = Open<AdFunctionPanel>();
	if (!offer) return;
	offer->HoldTime();
	// The listener in Created finds the tool here when the gift arrives, so each offer has to
	// write it anew.
	PlayerData::Me->ThisAdvertisementInfo->AttribID = FunctionID;
	offer->Init(三消道具);
	offer->node->Find<Text>("Desc")->text =
	    Word(FunctionID == ThreeConsumerBase::MoreRoom ? OneMorePlace : TwoMoreUses);
}

/// Gives the rack one more place.
void TileTable::Capacity() {
	// This writes through the reference into the save, so later calls of Deal add the place again
	// and keep the button hidden.
	paidRoom() = true;
	game->AddBox();
	At("Slot/AddBtn")->Show(false);
	InitSlot();
}

} // namespace ThreeConsumerGames
