/*
 * Puts the main screen together from components that share its node, and passes calls from outside
 * on to them. Created adds them and FirstFrame fills them. After that Frame looks after a few on
 * every frame and leaves the others to Refresh, a task that does one step a frame. ShowCorners
 * keeps in IsHide whether the corners are hidden, and the invasion's button and the tutorial's
 * hand go by it.
 */
#include "game/world/mainscreen/MainPanel.h"

#include "engine/ui/Canvas.h"
#include "game/app/MainApp.h"
#include "game/app/text/SetLanguage.h"
#include "game/login/news/ActivityAnnouncementPanel.h"
#include "game/modes/remademap/MapStores.h"
#include "game/ui/GameLink.h"
#include "game/ui/Screen.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/entry/EntryNotices.h"
#include "game/world/mainscreen/CornerGroups.h"
#include "game/world/mainscreen/GuideButtons.h"
#include "game/world/mainscreen/RedPoints.h"
#include "game/world/mainscreen/TaskLine.h"
#include "game/world/mainscreen/buttons/ButtonNames.h"
#include "game/world/mainscreen/buttons/CornerButtons.h"
#include "game/world/mainscreen/buttons/HeroPortrait.h"
#include "game/world/mainscreen/buttons/IconStrip.h"
#include "game/world/mainscreen/buttons/LowerRow.h"
#include "game/world/mainscreen/buttons/PopOutLists.h"
#include "game/world/mainscreen/buttons/UpperRow.h"
#include "game/world/mainscreen/offers/NewRecommendIcons.h"
#include "game/world/mainscreen/offers/OfferButtons.h"
#include "game/world/mainscreen/offers/RecommendButtons.h"
#include "game/world/mainscreen/state/InvasionState.h"
#include "game/world/mainscreen/state/StatusBars.h"
#include "game/world/mainscreen/state/SunshineHint.h"
#include "game/world/mainscreen/state/WorldState.h"

COMPONENT_NAME(MainPanel)
SCREEN(MainPanel, .isQuiet = true, .stays = true)

Global<Ref<MainPanel>> MainPanel::Me;

void MainPanel::Created() {
	// Code called while the components are added can already reach the screen through Me, but the
	// pointers to those further down are not set yet.
	Me = this;
	bars = node->Add<StatusBars>();
	world = node->Add<WorldState>();
	sunshine = node->Add<SunshineHint>();
	invasion = node->Add<InvasionState>();
	corners = node->Add<CornerGroups>();
	upper = node->Add<UpperRow>();
	lower = node->Add<LowerRow>();
	lists = node->Add<PopOutLists>();
	strip = node->Add<IconStrip>();
	portrait = node->Add<HeroPortrait>();
	guide = node->Add<GuideButtons>();
	points = node->Add<RedPoints>();
	offers = node->Add<OfferButtons>();
	recommended = node->Add<RecommendButtons>();
	packs = node->Add<NewRecommendIcons>();
	node->Add<CornerButtons>();
	node->Add<TaskLine>();
	SetLanguage::changed->Add(*this, [this] { ReSetText(); });
	// Refresh calls neither of these two, so a new date has to bring them up to date itself.
	UpdateChains::dateChanged->Add(*this, [this] {
		packs->InitNewRecommend(); // some wait for a count of days
		points->SetRedHint();
	});
	At("UpRight/Activity")->Show(ActivityAnnouncementPanel::videoActivity);
}

void MainPanel::FirstFrame() {
	MainApp::Me->IsStart();
	// Comes before the calls that place or show single buttons. It also notes the canvas size, so
	// the first Frame does not arrange everything a second time.
	ArrangeGroups();
	lower->SetFunctionBtnPosition();
	ButtonNames::SetBtnName(*node);
	bars->SetAttribName();
	bars->InitBuffHint();
	world->InitWeather();
	world->InitTime();
	portrait->SetHeroHeadFrame();
	portrait->InitBtnImage();
	points->SetRedHint();
	invasion->SetHomeInvasionTrans();
	lower->OpenFuncton();
	lists->CloseSmallUI();
	points->CheckPetAwakenRedPointHint();
	upper->Init();
	strip->Init();
	recommended->SetRecommendButton();
	offers->ShowShopBtn();
	offers->InitFirstCharge();
	packs->InitNewRecommend();
	// Follows the calls for the offers, because the arrow is shown only if something under
	// UpLeft/RightArray is.
	corners->UpdateUpLeftExpand();
	Run(OfferLater());
}

/// What the player should know about his island comes first. Offers wait for who is on a journey, since their goods
/// come into the bag at home, and his gold is there.
Task MainPanel::OfferLater() {
	co_await EntryNotices::PopupWindow();
	// Asked only when the notices are through. The other way round, a notice could still cover the
	// screen between this check and the offer.
	co_await Until([] { return !GameLink::MainScreenIsCovered(); });
	recommended->OfferWhenFree();
}

/// On a desktop the window can change.
void MainPanel::ArrangeGroups() {
	size = Canvas::Size();
	corners->InitBtnPosition();
	strip->InitTakeIn();
}

void MainPanel::Frame() {
	if (size != Canvas::Size()) ArrangeGroups(); // during a pause, too
	upper->SetSpecialBtnPostion();
	// While the world stands, the frame ends with the invasion's countdown: the tutorial's buttons
	// stay as they are and no new round of Refresh is begun.
	if (Screen::WorldStands()) return invasion->CountDown();
	guide->ShowGuide();
	sunshine->SetUltravioletRayHintText();
	lists->UpdatePlotState();
	// A round is begun only when the last one has ended, so two of them do not run side by side.
	if (!refresh.Running()) refresh = Run(Refresh());
}

/// What changes slowly is looked at one thing a frame.
Task MainPanel::Refresh() {
	// Lambdas that capture nothing turn into plain function pointers, so one constant table serves
	// every round. The screen is therefore handed in as a parameter.
	static constexpr void (*Steps[])(MainPanel &) = {
	    [](MainPanel &screen) { screen.world->InitWeather(); },
	    [](MainPanel &screen) { screen.world->UpdateTime(); },
	    [](MainPanel &screen) { screen.offers->UpdateShop(); },
	    [](MainPanel &screen) { screen.guide->UpdateGuide103(); },
	    [](MainPanel &screen) { screen.invasion->SetHomeInvasionTrans(); },
	    [](MainPanel &screen) { screen.points->UpdateTaskRedPoint(); },
	    [](MainPanel &screen) { screen.invasion->SetHomeInvasionBtn(screen.IsHide); },
	    [](MainPanel &screen) { screen.offers->UpdateFirstChargeTime(); },
	    [](MainPanel &screen) { screen.offers->UpdateNoviceBenefit(); },
	    [](MainPanel &screen) { screen.packs->UpdateNewRecommendShow(); },
	    [](MainPanel &screen) { screen.corners->UpdateUpLeftExpand(); },
	};
	// On this kind of map the task ends before its first step. Frame then finds it finished and
	// starts it anew, so the steps begin again soon after the map type changes.
	if (RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做) co_return;
	// Each of the eleven steps waits for a frame of its own, and one more wait closes the round. A
	// value shown by a step can thus be about twelve frames old. A step added to the table makes
	// all the others come round later.
	for (auto step : Steps) {
		co_await NextFrame();
		step(*this);
	}
	co_await NextFrame();
}

void MainPanel::ReSetText() {
	bars->SetAttribName();
	ButtonNames::SetBtnName(*node);
	world->InitSeason();
	world->InitTime();
}

void MainPanel::ResetData() {
	UpdateAttrib_Food(-1);
	UpdateAttrib_Hp(-1);
	UpdateAttrib_Vigor(-1);
	world->InitTime();
	// Drops a round that is half done, so that all steps are gone through from the first one.
	// Without the stop, the old round would run on beside the new one.
	Stop(refresh);
	refresh = Run(Refresh());
}

void MainPanel::ShowCorners(bool on) {
	// Set before the calls below. Refresh reads it again in each round for the invasion's button,
	// which would otherwise come back while the corners are hidden.
	IsHide = !on;
	corners->ShowAll(on);
	invasion->SetHomeInvasionBtn(IsHide);
	IsHide ? strip->Hide() : strip->ShowUnlocked();
}

// Const, and yet it changes what is seen: the target is shown, and its group is unfolded if need
// be. A step without a target here skips both and passes the empty reference to PositionOf.
Vec3 MainPanel::GetGuidePosition(int GuideID) const {
	NodeRef target = guide->Target(GuideID);
	if (target) target->Show(true);
	// Showing the button is not enough while its group is folded away. When the corners are hidden
	// as a whole, the group is left alone, or one corner would appear by itself.
	if (target && !IsHide) corners->UnfoldAround(target);
	return PositionOf(target);
}

// From here on calls are mostly handed through, so callers need not know which component does the
// work. They need Created to have run, since it sets the pointers.
void MainPanel::UpdateAttrib_Hp(float maxValue) { bars->UpdateAttrib(StatusBars::Hp, maxValue); }
void MainPanel::UpdateAttrib_Vigor(float maxValue) { bars->UpdateAttrib(StatusBars::Vigour, maxValue); }
void MainPanel::UpdateAttrib_Food(float maxValue) { bars->UpdateAttrib(StatusBars::Food, maxValue); }
void MainPanel::InitTime() { world->InitTime(); }
void MainPanel::InitBuffHint() { bars->InitBuffHint(); }
void MainPanel::InitTakeInState(int State) { strip->InitTakeInState(State); }
// Drives two components, as a function's button can stand in the lower row or on the strip.
// FunctionpenHintPanel calls it after noting a function as opened, and FunctionIconMovePanel when
// the icon has arrived.
void MainPanel::OpenFuncton() {
	lower->OpenFuncton();
	strip->ShowUnlocked();
}
void MainPanel::SetBtnPosition(int function) { lower->SetBtnPosition(function); }
void MainPanel::SwitchTotemExchange() { lower->SwitchTotemExchange(); }
Vec3 MainPanel::GetFunctionBtnPosition(int id) const { return lower->GetFunctionBtnPosition(id); }
void MainPanel::SetHeroHeadFrame() { portrait->SetHeroHeadFrame(); }
void MainPanel::SetRecommendButton() { recommended->SetRecommendButton(); }
void MainPanel::CloseRecommendButton(int type) { recommended->CloseRecommendButton(type); }
void MainPanel::CloseRecommendAniamtion(int type) { recommended->CloseRecommendAniamtion(type); }
void MainPanel::InitNewRecommend() { packs->InitNewRecommend(); }
void MainPanel::UpdateFirstCharge() { offers->UpdateFirstCharge(); }
void MainPanel::SetRedHint() { points->SetRedHint(); }
void MainPanel::CheckPetAwakenRedPointHint() { points->CheckPetAwakenRedPointHint(); }
