/*
 * Plays through the choice of a saved game with real taps on the running program. Open writes the
 * saves and waits for the title, then each test adds ReadSavePanel and follows what it does with
 * several slots, a single one, a foreign save or a damaged one. The gold of the loaded hero tells
 * which save was read, and the files on disk tell what was deleted.
 */
#include "engine/files/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/GameFilePath.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "tests/Game.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

namespace {

/// The program with some saved games, at the choice of one.
class SlotChoice : public testing::Test {
protected:
	/// Each slot is saved twice, so that both of its folders are there.
	void Open(std::vector<int> slots) {
		// The later save has 100 gold more: slot 1 ends with 101. A slot n uses the folders n and
		// n + 10, such as 4 and 14.
		for (int slot : slots)
			for (int gold : {slot, slot + 100}) {
				PlayerData::GetHero()->ID = 1;
				PlayerData::GetHero()->Gold = gold;
				SlotSave::Begin(slot);
				SlotSave::End();
				Game::Pass(1);
			}
		// Clears the hero in memory, so that gold seen later must come from a file.
		PlayerData::Clear();
		Game::Pass(9); // until the title
	}
	static NodeRef Panel() { return LoadPanel::GetPanelTrans("ReadSavePanel"); }
	static void Tap(std::string_view path) {
		NodeRef node = LoadPanel::GetCanvasTrans()->At(path);
		// The centre of the node's box goes through world to screen coordinates, so the tap takes
		// the way of a real one.
		Input::Press(Canvas::ToScreen(node->ToWorld().Apply(node->Box().Center())));
		// The game has to run between press and release to notice both.
		Game::Pass(0.1);
		Input::Release();
		Game::Pass(0.5);
	}
	static std::string Message() {
		NodeRef panel = LoadPanel::GetPanelTrans("DataExceptionPanel");
		return panel ? panel->Find<Text>("Desc")->text : "";
	}

	Game game;
};

} // namespace

TEST_F(SlotChoice, ShowsTheUsedSlots) {
	Open({1, 4});
	FileSaveData::Me->ReadSaveID = 0;
	LoadPanel::AddPanel("ReadSavePanel");
	Game::Pass(0.5);
	TakePicture("slots");
	EXPECT_THAT(Blemishes(Panel()), testing::IsEmpty());
	// Slot 0 is unused, so the panel moves the choice to the first used one.
	EXPECT_EQ(FileSaveData::Me->ReadSaveID, 1);
	for (int slot = 0; slot < 5; slot++)
		EXPECT_EQ(Panel()->At("SaveFile/" + std::to_string(slot + 1))->Shown(), slot == 1 || slot == 4);

	// Nodes count from 1 and slots from 0, so node 5 is slot 4.
	Tap("ReadSavePanel/SaveFile/5");
	EXPECT_EQ(FileSaveData::Me->ReadSaveID, 4);
	Tap("ReadSavePanel/Delete");
	Tap("SecondaryConfirmationPanel/Cancel");
	EXPECT_TRUE(FileSaveData::Me->IsUsed(4));
	Tap("ReadSavePanel/Delete");
	Tap("SecondaryConfirmationPanel/True");
	EXPECT_FALSE(FileSaveData::Me->IsUsed(4));
	EXPECT_FALSE(Files::Exists(GameFilePath::GetfilePath("4")) || Files::Exists(GameFilePath::GetfilePath("14")));
	// The deletion is also written to the device's file, not just kept in memory.
	EXPECT_EQ(FileSaveData::LoadFile()["FileList"][4].AsText(), "0");
	EXPECT_EQ(Panel()->Find<Text>("Into/Text")->text, "上岛") << "a new game begins there";
	EXPECT_FALSE(Panel()->At("Delete")->Shown());

	Tap("ReadSavePanel/SaveFile/2");
	Tap("ReadSavePanel/Into");
	EXPECT_EQ(PlayerData::GetHero()->Gold, 101);
	EXPECT_FALSE(Panel());
}

TEST_F(SlotChoice, GoesOnAtOnceWithTheOnlyOne) {
	Open({3});
	LoadPanel::AddPanel("ReadSavePanel");
	Game::Pass(0.5);
	// 103 is the gold of the second save of slot 3, loaded without a tap.
	EXPECT_EQ(PlayerData::GetHero()->Gold, 103);
	EXPECT_FALSE(Panel());
	EXPECT_EQ(Message(), "");
}

TEST_F(SlotChoice, EndsWithASaveOfSomebodyElse) {
	Open({3});
	std::string content = *Files::Read(GameFilePath::GetfilePath("FileSave.txt"));
	// The content opens as a save file but isn't a hero's. Both folders get it, so that no good
	// copy is left to load.
	for (const char *file : {"3/HeroFile.txt", "13/HeroFile.txt"})
		Files::Write(GameFilePath::GetfilePath(file), content);
	LoadPanel::AddPanel("ReadSavePanel");
	Game::Pass(0.5);
	EXPECT_THAT(Message(), testing::HasSubstr("0x000f4269"));
	TakePicture("data-exception");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("DataExceptionPanel")), testing::IsEmpty());
}

TEST_F(SlotChoice, ADamagedSaveStaysUntilThePlayerDeletesIt) {
	Open({3});
	for (const char *file : {"3/GameFile.txt", "13/GameFile.txt"})
		Files::Write(GameFilePath::GetfilePath(file), "garbage");
	// The second round shows that the first failed attempt left the files as they were.
	for (int time = 0; time < 2; time++) {
		LoadPanel::AddPanel("ReadSavePanel");
		Game::Pass(0.5);
		EXPECT_EQ(Message(), "");
		TakePicture("damaged");
		EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("SmallHintPanel")), testing::IsEmpty());
		Tap("SmallHintPanel/True");
		EXPECT_EQ(Files::Read(GameFilePath::GetfilePath("3/GameFile.txt")), "garbage");
		// The second time the panel stays open for the deletion below.
		if (time == 0) Tap("ReadSavePanel/Ret");
	}
	Tap("ReadSavePanel/Delete");
	Tap("SecondaryConfirmationPanel/True");
	Tap("ReadSavePanel/Into");
	EXPECT_TRUE(LoadPanel::PanelIsActive("SelectPeoplePanel")) << "a new game begins there";
}
