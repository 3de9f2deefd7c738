#include "game/modes/minigames/ThreeConsumerGamePanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/minigames/ToolHelp.h"
#include "game/modes/minigames/triple/ThreeConsumerData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/remove_card_def.h"
#include "tables/remove_stack_def.h"

namespace ThreeConsumerGames {

COMPONENT_NAME(ThreeConsumerGamePanel)
static const Screen::Of<ThreeConsumerGamePanel> screen({.world = ThreeConsumerGamePanel::WorldSpeed});

using enum AdvertisementType;

namespace {

enum Texts : int {
	Spoils = 151,
	Rewards = 1169,
	Start = 2158,
	NextLevel = 2334,
	TryAgain = 2607,
	IsPaused = 2609,
	Rules = 2610,
};

constexpr const char *Board = "Cards", *Row = "MoveOutCards", *Slot = "Slot/Scroll View/Viewport/Content";
constexpr const char *View = "GameStateHintUI";
constexpr int ToolButtons = 3, MovedOutAtOnce = 3;

} // namespace

float ThreeConsumerGamePanel::WorldSpeed() { return Me && Me->isStop ? 0 : 0.1f; }

void ThreeConsumerGamePanel::Created() {
	views = CardViews(At("CardItem"));
	BindViews();
	BindHelps();
}

void ThreeConsumerGamePanel::BindViews() {
	OnClick("Ret", &ThreeConsumerGamePanel::Leave);
	OnClick("Slot/Help", &ThreeConsumerGamePanel::InitPropIntroductUI);
	OnClick("Slot/AddBtn", [this] { OfferTool(ThreeConsumerBase::MoreRoom); });
	OnClick("System/System", [this] { At("System/Function")->Show(!At("System/Function")->Shown()); });
	OnClick("System/Function/1", &ThreeConsumerGamePanel::OnClickStopBtn);
	OnClick("System/Function/2", [] {
		if (auto offer = Open<AdFunctionPanel>()) offer->Init(三消重置);
	});
	OnClick("System/Function/3", &ThreeConsumerGamePanel::Leave);
	OnClick("GameStateHintUI/Ret", &ThreeConsumerGamePanel::Leave);
	OnClick("GameStateHintUI/Help", [] {
		if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(Words::Note), Word(Rules));
	});
}

/// The offers count from zero for each visit.
void ThreeConsumerGamePanel::BindHelps() {
	for (auto type : {三消道具, 三消复活, 三消重置}) {
		PlayerData::Me->ThisAdvertisementInfo->LookAdEventDic.Erase(AsText(int(type)));
		GameInfoData::Me->shareMassage->ShareEventDic.Erase(AsText(int(type)));
	}
	Aids::given->Add(*this, [this](AdvertisementType type) {
		int tool = PlayerData::Me->ThisAdvertisementInfo->AttribID;
		if (type == 三消道具) tool == ThreeConsumerBase::MoreRoom ? Capacity() : OnClickFunction(tool);
		if (type == 三消复活) ReLive();
		if (type == 三消重置) OnClickReStart();
	});
	Aids::declined->Add(*this, [this](AdvertisementType type) {
		if (type == 三消复活) InitStateHintUI();
	});
}

// Opening

void ThreeConsumerGamePanel::Init(int Level, IntoType type, std::shared_ptr<MapWidgetNature> widget) {
	level = Level;
	intoType = type;
	widgetNature = std::move(widget);
	Begin();
	if (type == IntoType::三消入口) TileLevels::NoteEntry(level);
}

void ThreeConsumerGamePanel::Init(int Level, IntoType type, Action CallBack, int limitTime, Action failCallBack) {
	Await(std::move(CallBack), limitTime, std::move(failCallBack));
	level = Level;
	intoType = type;
	Begin();
}

void ThreeConsumerGamePanel::FirstFrame() {
	if (!threeConsumerBase) Init(GameInfoData::Me->threeConsumerData->NowLevel, IntoType::三消入口);
}

void ThreeConsumerGamePanel::Begin() {
	ReStart();
	StopClock();
	InitStateHintUI();
}

void ThreeConsumerGamePanel::ReStart() {
	state = State::Begins;
	isReLive = false;
	threeConsumerBase = std::make_unique<ThreeConsumerBase>(level);
	threeConsumerBase->CreateLevel();
	auto *row = CSV::remove_stack_def::Find(level);
	float scale = row ? row->camera() : 1;
	for (const char *place : {Board, Row}) At(place)->scale = {scale, scale, 1};
	Util::RemoveChildren(At(Row));
	InitCardPile();
	InitSlot();
	InitFunctionBtn();
	At("Slot/AddBtn")->Show(true);
	startTime = Clock::Game();
	StartClock("Time");
	if (isStop) Hold(true);
}

// The view before and after a play

void ThreeConsumerGamePanel::InitStateHintUI() {
	if (state == State::Lost && HearsOfLoss()) return Leave();
	At(View)->Show(true);
	auto *row = CSV::remove_stack_def::Find(level);
	SetText("GameStateHintUI/Title", row ? DescFormat::GetDesc(row->name()) : "");
	SetText("GameStateHintUI/T1", Word(state == State::Won ? Spoils : Rewards));
	At("GameStateHintUI/Fail")->Show(state == State::Lost);
	At("GameStateHintUI/Star")->Show(state != State::Lost);
	for (const char *star : {"1", "2", "3"}) At("GameStateHintUI/Star")->At(star)->Show(state == State::Won);

	auto [text, go] = state == State::Begins ? std::pair(int(Start), &ThreeConsumerGamePanel::OnClickStart)
	                  : state == State::Lost ? std::pair(int(TryAgain), &ThreeConsumerGamePanel::OnClickReStart)
	                  : HasNextLevel()       ? std::pair(int(NextLevel), &ThreeConsumerGamePanel::OnClickNext)
	                                         : std::pair(int(Words::Confirm), &ThreeConsumerGamePanel::Leave);
	SetText("GameStateHintUI/TrueBtn/Text", Word(text));
	Find<Button>("GameStateHintUI/TrueBtn")->click.Set([this, go] { (this->*go)(); });
	if (state != State::Won) ShowReward(TileLevels::RewardOf(level));
}

void ThreeConsumerGamePanel::ShowReward(const TileLevels::Reward &reward) {
	Find<RewardList>("GameStateHintUI/Rewards")->Show(reward.items);
	for (NodeRef item : At("GameStateHintUI/Rewards/Scroll View/Viewport/Content")->Children())
		item->At("IsGet")->Show(reward.isTaken);
}

void ThreeConsumerGamePanel::OnClickStart() {
	At(View)->Show(false);
	startTime = Clock::Game();
	StartClock("Time");
}

void ThreeConsumerGamePanel::OnClickReStart() {
	ReStart();
	At(View)->Show(false);
}

bool ThreeConsumerGamePanel::HasNextLevel() const {
	return widgetNature ? TileLevels::HasNext(level, *widgetNature)
	                    : intoType == IntoType::三消入口 && TileLevels::Exists(level + 1);
}

void ThreeConsumerGamePanel::OnClickNext() {
	level++;
	OnClickReStart();
}

void ThreeConsumerGamePanel::GameWon() {
	state = State::Won;
	int seconds = Truncate(Clock::Game() - startTime);
	if (HearsOfWin()) {
		TileLevels::NoteWin(level, seconds);
		Won();
		return LoadPanel::ClosePanel(node);
	}
	auto reward = widgetNature ? TileLevels::Win(level, seconds, *widgetNature) : TileLevels::Win(level, seconds);
	InitStateHintUI();
	ShowReward(reward);
	InitFunctionBtn(); // a reward may be a tool
	if (widgetNature && HasNextLevel()) TalkingDataMoudle::GameEventMonitorNullPara("通关三消关卡:" + AsText(level));
}

void ThreeConsumerGamePanel::GameLost() {
	state = State::Lost;
	auto offer = isReLive ? Ref<AdFunctionPanel>() : Open<AdFunctionPanel>();
	if (!offer) return InitStateHintUI();
	offer->Init(三消复活);
}

// The cards

void ThreeConsumerGamePanel::InitCardPile() {
	views.InitCardPile(At(Board), threeConsumerBase->PileOfCards, [this](const Card &card) { OnClickCardItem(card); });
}

void ThreeConsumerGamePanel::InitSlot() { views.InitSlot(At(Slot), threeConsumerBase->CardSlots); }

void ThreeConsumerGamePanel::InitMoveOutCard() {
	threeConsumerBase->CheckCardIsLook();
	views.InitMoveOutCard(At(Row), threeConsumerBase->MoveOutCard, [this](const Card &card) { OnClickCardItem(card); });
	InitSlot();
}

bool ThreeConsumerGamePanel::RefusesTap() const {
	if (isStop) Toast(IsPaused);
	return isStop;
}

void ThreeConsumerGamePanel::OnClickCardItem(const Card &card) {
	if (RefusesTap() || state != State::Begins || !card->IsCanLook || card->IsUse) return;
	threeConsumerBase->PutInSlot(card);
	threeConsumerBase->Expunged(card->CardID, [this](int face) { ExpungedCallback(face); });
	threeConsumerBase->CheckCardIsLook();
	InitSlot();
	if (threeConsumerBase->IsWin())
		GameWon();
	else if (threeConsumerBase->IsFail())
		GameLost();
}

/// Shows what a complete set of prop cards has done.
void ThreeConsumerGamePanel::ExpungedCallback(int face) {
	switch (CSV::remove_card_def::Get(face)->effect()) {
	case CardEffect::Shuffle: return InitCardPile();
	case CardEffect::MoveOut: return InitMoveOutCard();
	case CardEffect::Box: return At("Slot/AddBtn")->Show(false);
	}
}

// The tools

void ThreeConsumerGamePanel::InitFunctionBtn() {
	auto *row = CSV::remove_stack_def::Find(level);
	for (int i = 0; i < ToolButtons; i++) {
		NodeRef button = At("FunctionBtn")->At(AsText(i + 1));
		int tool = row && i < row->item_butt().size() ? row->item_butt()[i] : 0;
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

void ThreeConsumerGamePanel::OnClickFunction(int FunctionID) {
	if (RefusesTap()) return;
	if (ThreeConsumerBase::GetFunctionTimes(FunctionID) < 1) return OfferTool(FunctionID);
	if (threeConsumerBase->IsCanUsePropBtn(FunctionID)) {
		ThreeConsumerBase::DeleFunctionTimes(FunctionID);
		UseFunction(FunctionID);
	}
	InitFunctionBtn();
}

void ThreeConsumerGamePanel::UseFunction(int FunctionID) {
	switch (FunctionID) {
	case ThreeConsumerBase::ShuffleCards: threeConsumerBase->Shuffle(); return InitCardPile();
	case ThreeConsumerBase::MoveOut: threeConsumerBase->MoveSlotCard(MovedOutAtOnce); return InitMoveOutCard();
	case ThreeConsumerBase::TakeBack: threeConsumerBase->Withdraw(); break;
	case ThreeConsumerBase::FillUp: threeConsumerBase->UseFilling(0); break;
	}
	threeConsumerBase->CheckCardIsLook();
	InitSlot();
	if (threeConsumerBase->IsWin()) GameWon();
}

void ThreeConsumerGamePanel::OfferTool(int FunctionID) {
	auto offer = Open<AdFunctionPanel>();
	if (!offer) return;
	PlayerData::Me->ThisAdvertisementInfo->AttribID = FunctionID;
	offer->Init(三消道具);
}

void ThreeConsumerGamePanel::ReLive() {
	state = State::Begins;
	isReLive = true;
	At(View)->Show(false);
	threeConsumerBase->MoveSlotCard(MovedOutAtOnce);
	InitMoveOutCard();
}

void ThreeConsumerGamePanel::Capacity() {
	threeConsumerBase->AddBox();
	At("Slot/AddBtn")->Show(false);
}

void ThreeConsumerGamePanel::OnClickStopBtn() {
	isStop = !isStop;
	Hold(isStop);
	Find<Image>("System/Function/1/Icon")->sprite =
	    LoadSprite::GetCommen(isStop ? "ThreeConsumer_Start" : "ThreeConsumer_Stop");
}

void ThreeConsumerGamePanel::InitPropIntroductUI() {
	auto *row = CSV::remove_stack_def::Find(level);
	if (row) Find<ToolHelp>("PropIntroduceUI")->Show({row->item_butt().begin(), row->item_butt().end()});
}

} // namespace ThreeConsumerGames
