/*
 * Assembles the main screen from components on its own node and passes requests on to them.
 * Created adds the components and keeps references, which FirstFrame and the forwarding methods
 * then use, so none of these may run before it. Afterwards Frame places the special buttons and
 * keeps a slow refresh of weather, clock and shop going.
 */
#include "game/world/MainPanel.h"

#include "game/app/MainApp.h"
#include "game/modes/remademap/MapStores.h"
#include "game/world/TimeSchedule.h"
#include "game/world/entry/EntryNotices.h"
#include "game/world/mainscreen/CornerButtons.h"
#include "game/world/mainscreen/CornerGroups.h"
#include "game/world/mainscreen/OfferButtons.h"
#include "game/world/mainscreen/RedPoints.h"
#include "game/world/mainscreen/StatusBars.h"
#include "game/world/mainscreen/WorldState.h"

COMPONENT_NAME(MainPanel)

void MainPanel::Created() {
	Me = this;
	bars = node->Add<StatusBars>();
	world = node->Add<WorldState>();
	corners = node->Add<CornerGroups>();
	points = node->Add<RedPoints>();
	offers = node->Add<OfferButtons>();
	// No reference is kept, since nothing here calls it again.
	node->Add<CornerButtons>();
}

void MainPanel::FirstFrame() {
	MainApp::Me->IsStart();
	corners->Init();
	bars->SetAttribName();
	bars->InitAttribInfo();
	bars->InitBuffHint();
	world->InitWeather();
	world->InitTime();
	offers->ShowShopBtn();
	points->SetRedHint();
	points->CheckPetAwakenRedPointHint();
	Run(EntryNotices::PopupWindow());
}

void MainPanel::Frame() {
	if (TimeSchedule::Me->IsTimeOut) return;
	corners->SetSpecialBtnPostion();
	// A new round starts only when the last has ended, so two never overlap.
	if (!refresh.Running()) refresh = Run(Refresh());
}

/// What changes slowly is looked at one thing a frame.
Task MainPanel::Refresh() {
	// On this kind of map the round ends at once: Frame starts it again each time, but weather,
	// clock and shop are not refreshed.
	if (RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做) co_return;
	co_await NextFrame();
	world->InitWeather();
	co_await NextFrame();
	world->UpdateTime();
	co_await NextFrame();
	offers->UpdateShop();
}

void MainPanel::ReSetText() {
	bars->SetAttribName();
	corners->SetBtnName();
	world->InitSeason();
	world->InitTime();
}

void MainPanel::ResetData() {
	// The member pointers give all three bars the same -1, which makes each look up its highest
	// value.
	for (auto update : {&MainPanel::UpdateAttrib_Food, &MainPanel::UpdateAttrib_Hp, &MainPanel::UpdateAttrib_Vigor})
		(this->*update)(-1);
	world->InitTime();
	world->InitWeather();
}

void MainPanel::ShowCorners(bool on) {
	// Set here for both Show and Hide, so the flag stays in step with the four groups.
	IsHide = !on;
	for (const char *group : {"UpLeft", "UpRight", "RightDown", "Retracted"}) At(group)->Show(on);
}

void MainPanel::UpdateAttrib_Hp(float maxValue) { bars->UpdateAttrib(StatusBars::Hp, maxValue); }
void MainPanel::UpdateAttrib_Vigor(float maxValue) { bars->UpdateAttrib(StatusBars::Vigour, maxValue); }
void MainPanel::UpdateAttrib_Food(float maxValue) { bars->UpdateAttrib(StatusBars::Food, maxValue); }
void MainPanel::InitTime() { world->InitTime(); }
void MainPanel::InitBuffHint() { bars->InitBuffHint(); }
void MainPanel::OpenFuncton() { corners->OpenFuncton(); }
void MainPanel::SetBtnPosition(int function) { corners->SetBtnPosition(function); }
void MainPanel::SetHeroHeadFrame() { corners->SetHeroHeadFrame(); }
void MainPanel::SetRedHint() { points->SetRedHint(); }
void MainPanel::CheckPetAwakenRedPointHint() { points->CheckPetAwakenRedPointHint(); }
