/*
 * Moves the icon of the first function in the list to its button on the main screen within one
 * second. Init sets both ends of the way, Frame moves the icon between them, and Arrive closes the
 * panel and hands the remaining functions to FunctionpenHintPanel. With an empty list or no main
 * screen, Init goes straight to Arrive.
 */
#include "game/world/mainscreen/FunctionIconMovePanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"
#include "game/world/mainscreen/MainPanel.h"

COMPONENT_NAME(FunctionIconMovePanel)

static const char *ButtonOf(int function) {
	switch (function) {
	case 1: return "IconsIncluded/LostLand";
	case 2: return "RightDown/Artifact";
	case 3: return "RightDown/BossOfWorld";
	case 10: return "RightDown/IslandsPlunder";
	case 11: return "RightDown/Museum";
	default: return "RightDown";
	}
}

void FunctionIconMovePanel::Init(std::vector<int> functions) {
	OpenFunctionID = std::move(functions);
	if (OpenFunctionID.empty() || !MainPanel::Me) return Arrive();
	constexpr int LostLand = 1, AllTheWay = 2; // there its button can be seen on the strip
	int id = OpenFunctionID.front();
	// Must come before DestinationPosition is read below, so that the flight ends where the button
	// stands after this call.
	MainPanel::Me->SetBtnPosition(id);
	if (id == LostLand) MainPanel::Me->InitTakeInState(AllTheWay);
	auto icon = Find<Image>("Icon");
	icon->sprite = LoadSprite::GetFunctionIcon(id);
	icon->NativeSize();
	StartPosition = icon->node->WorldPos();
	DestinationPosition = MainPanel::Me->node->At(ButtonOf(id))->WorldPos();
}

void FunctionIconMovePanel::Frame() {
	constexpr float Flight = 1;
	flown += Clock::Step();
	if (flown >= Flight) return Arrive();
	At("Icon")->SetWorldPos(StartPosition + (DestinationPosition - StartPosition) * (flown / Flight));
}

void FunctionIconMovePanel::Arrive() {
	// Taken out of the member before the panel is closed, so what follows works on a local list.
	std::vector<int> rest = std::move(OpenFunctionID);
	if (!rest.empty()) rest.erase(rest.begin());
	LoadPanel::ClosePanel(node);
	if (MainPanel::Me) MainPanel::Me->OpenFuncton();
	if (!rest.empty()) {
		if (auto panel = Open<FunctionpenHintPanel>()) panel->Init(std::move(rest));
	}
	TaskbarModule::GetNewTask(*PlayerData::Me->mainTaskInfo);
}
