#include "engine/ui/Layouts.h"
#include "game/save/PlayerData.h"
#include "game/ui/ListenMouseClick.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "tests/game/ui/Playing.h"

namespace {

class ListenMouseClickTest : public PlayingTest {};

TEST_F(ListenMouseClickTest, KnowsTheButtonThatWasPressed) {
	Layouts::Define("UIPanel/Buttons", "<panel><row><button name='Task'/><button name='Other'/></row></panel>");
	LoadPanel::AddPanel("Buttons");
	Do("tap Buttons/Task");
	EXPECT_FALSE(ListenMouseClick::CloseHomeFunctionList());
	Do("tap Buttons/Other");
	EXPECT_TRUE(ListenMouseClick::CloseHomeFunctionList());

	PlayerData::Me->explorationSchedule->GuideID = 50;
	EXPECT_TRUE(ListenMouseClick::GetButtonIsCanClick());
	NodeRef icon = Canvas::Node()->AddChild("icon");
	FunctionIconMovePanel::Me = icon->Add<FunctionIconMovePanel>();
	EXPECT_FALSE(ListenMouseClick::GetButtonIsCanClick()) << "an icon flies to its place";
}

} // namespace
