/*
 * Opens the screens of the pets one after another over the same filled house and takes a picture
 * of each. Look handles a whole panel: it names it, fills it through a callback and waits before
 * LookAt examines it. LookOver goes on from a panel that is already open, taps its way to a dialog
 * inside it and checks that dialog for blemishes. The suite runs once for each language, and the
 * screens of one test share its house and snares, so what an earlier step adds is still there for
 * the later ones.
 */
#include "game/modes/minigames/CommonTurntablePanel.h"
#include "game/pets/growth/AwakenPanel.h"
#include "game/pets/growth/PetFeedPanel.h"
#include "game/pets/growth/advance/BuddyCabinAddStarPanel.h"
#include "game/pets/growth/advance/BuddyCabinAdvancePanel.h"
#include "game/pets/growth/levelup/BuddyCabinStrengthenPanel.h"
#include "game/pets/house/BuddyCabinBookPanel.h"
#include "game/pets/house/BuddyCabinInfoPanel.h"
#include "game/pets/house/assist/UnLockHintPanel.h"
#include "game/pets/snares/BuddyCabinCapturePanel.h"
#include "game/pets/snares/BuddyCabinSnaresPanel.h"
#include "game/pets/snares/SnaresBossPanel.h"
#include "game/pets/snares/SnaresReapedPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/ui/GameHintPanel.h"
#include "tests/game/pets/PetScreens.h"
#include "tests/game/ui/Looks.h"

namespace {

/// Every screen of the pets with a well-filled house, in a language.
class PetLooks : public PetScreens, public testing::WithParamInterface<int> {
protected:
	std::shared_ptr<Pet> boar;

	void SetUp() override {
		PetScreens::SetUp();
		UseScreen(1024, 768, GetParam());
		GoHome();
		boar = AddIn(Boar, {1, 50});
		// Values in the middle of their ranges, so that bars and counters are neither empty nor
		// full. The growth screens below use this same pet.
		boar->StarStrengthenLV = 24, boar->awakenLv = 2, boar->FoodValue = 120;
		AddIn(Gull, {2, 51}), AddIn(11016, {3});
		Add(11034, 31, 1)->IsLock = true;
		for (int id : {Boar, Boar, Fox, Fox, Dog, Crab, Foglet}) Add(id);
		Add(Boar, 3, 1);
		Give(Biscuit, 60), Give(BeastStone, 8), Give(Fodder, 12), Give({5, 5}, 2), Give({106, 11}, 1);
		Progress().PetHouseLv = 4;
		// Of the four levels reached only the first is collected, so the reward screen has both
		// collected and open rows to show.
		Progress().GetRewardLv = {1};
	}
	void Look(
	    const char *panel, const char *name, std::function<void()> fill = [] {}, double wait = 0.1) {
		// The language number ends the picture's name, which keeps the runs from overwriting each
		// other's pictures.
		LookAt({panel, name, fill, wait}, Format("pets-{0}-{1}", name, GetParam()));
	}
	/// What a screen shows over itself, after these taps.
	void LookOver(const std::string &panel, const char *dialog, std::initializer_list<std::string> taps) {
		for (const std::string &path : taps) Tap(panel + "/" + path);
		GameHintPanel::ClearSuspension();
		Game::Pass(0.1);
		TakePicture(Format("pets-{0}-{1}", dialog, GetParam()));
		// Only the dialog is checked, not the panel beneath it. The panel is closed afterwards, so
		// that the next Open starts afresh.
		EXPECT_THAT(Blemishes(Canvas::Node()->At(panel)->At(dialog)), testing::IsEmpty());
		LoadPanel::ClosePanel(panel);
	}
	static std::shared_ptr<Snares> Caught(Snares snares) {
		// Replaces whatever was in place 10041 and returns the pointer that the system holds as
		// well, so a test can change the snare later and the panel will see it.
		return PlayerData::Me->snaresSystem->PlaceSnaresDic["10041"] = std::make_shared<Snares>(snares);
	}
	const std::string Cells = "/Scroll View/Viewport/Content/";
};

TEST_P(PetLooks, House) {
	Look("BuddyCabinPanel", "hub");
	Look("BuddyCabinListPanel", "list", [] { OpenList(); });
	Look("BuddyCabinListPanel", "guard", [&] { OpenList(), Tap("BuddyCabinListPanel/Pets", 2); });
	Look("BuddyCabinBookPanel", "codex", [] { BuddyCabinBookPanel::Me->Init_All(); });
	Look("BuddyCabinInfoPanel", "page", [] { BuddyCabinInfoPanel::Me->Init(11019); });
	Look("BuddyCabinInfoPanel", "secret", [] { BuddyCabinInfoPanel::Me->Init(Foglet); });
	Look("UnLockPetHousePanel", "unlock");
	Look("BuddyCabinHousePanel", "house");
	Look("BuddyCabinHouseRewardPanel", "rewards");
	Look("BuddyCabinFormUpPanel", "lineup");
	Look("AssistAddInfoPanel", "assist");
	Look("UnLockHintPanel", "locked", [] { UnLockHintPanel::Me->Init(Word(1477)); });
	Look("BuddyCabinFreePanel", "free", [&] { Tap("BuddyCabinFreePanel/All"); });
	Look("BuddyCabinResetPanel", "reset",
	     [&] { Tap("BuddyCabinResetPanel/AwakenTop"), Tap("BuddyCabinResetPanel/Pets", 0); });
	// The search sheet belongs to the codex and is opened by hand. It gets a picture only, without
	// the check for blemishes.
	Open<BuddyCabinBookPanel>()->Init_All();
	Tap("BuddyCabinBookPanel/SearchBtn");
	Tap("BuddyCabinBookPanel/Search/PetType/3");
	TakePicture(Format("pets-search-{0}", GetParam()));
}

TEST_P(PetLooks, Growth) {
	Look("PetFeedPanel", "feed", [&] { PetFeedPanel::Me->Init(boar, nullptr); });
	// The fox is added when the callback runs and stays in the house, so the later screens of this
	// test are drawn with one pet more.
	Look("BuddyCabinStrengthenPanel", "level", [&] { BuddyCabinStrengthenPanel::Me->Init(Add(Fox, 50, 2)); });
	Look("BuddyCabinAddStarPanel", "star", [&] { BuddyCabinAddStarPanel::Me->Init(boar); });
	Look("BuddyCabinAdvancePanel", "advance",
	     [&] { BuddyCabinAdvancePanel::Me->Init(boar), Tap("BuddyCabinAdvancePanel/Pets", 2); });
	Look("AwakenPanel", "awaken");
	Look("AwakenPanel", "onekey", [&] { Tap("AwakenPanel/OneKeyTop"), Tap("AwakenPanel/OneKey/Down/All"); });
	// LookOver neither opens nor fills its panel, so an Open has to come before each call.
	Open<AwakenPanel>();
	LookOver("AwakenPanel", "Chooser", {"Single/Right/Down/Slots" + Cells + "1"});
	Open<BuddyCabinAdvancePanel>()->Init(boar);
	LookOver("BuddyCabinAdvancePanel", "Culture", {"CulturePoint"});
	Open<BuddyCabinStrengthenPanel>()->Init(boar);
	LookOver("BuddyCabinStrengthenPanel", "MaxUI", {"Buttons/LvMax"});
	Open<BuddyCabinStrengthenPanel>()->Init(Add(Fox, 50, 2));
	LookOver("BuddyCabinStrengthenPanel", "DirectUI", {"Buttons/DirectLv"});
}

TEST_P(PetLooks, Snares) {
	PlayerData::GetHero()->MoveState.MapID = 1001;
	Progress().SnaresCaptureTimes = 1;
	// Place 10041 is the one Caught writes to, so a snare must be put there before this is used.
	auto reap = [] { SnaresReapedPanel::Me->Init(10041); };
	Look("BuddyCabinSnaresPanel", "snares", [] { BuddyCabinSnaresPanel::Me->Init(10051); });
	SnareSlots::Set(10051, 5);
	Look("BuddyCabinCapturePanel", "slots", [] { BuddyCabinCapturePanel::Me->Init(1005); });
	Caught({.ID = 1, .StateID = 1});
	Look("SnaresReapedPanel", "empty", reap);
	// This snare holds a fox that runs away. Five seconds let the scene play to its end before the
	// picture is taken.
	auto snares = Caught({.ID = 1, .petIsRun = true, .StateID = 2, .PetList = {PetData::CreatPet(Fox)}});
	Look("SnaresReapedPanel", "runs", reap, 5);
	snares->petIsRun = false;
	// The same snare is looked at twice with the fox staying in: 3.8 seconds stop the scene while
	// it still shakes, 5 seconds show the catch. A change in the animation's length needs new
	// times here.
	Look("SnaresReapedPanel", "shakes", reap, 3.8);
	Look("SnaresReapedPanel", "caught", reap, 5);
	Look("SnaresBossPanel", "boss", [&] { SnaresBossPanel::Me->Init(snares); });
	Look("CommonTurntablePanel", "wheel", [] { MiniGame_Common::CommonTurntablePanel::Me->Init(6, nullptr, nullptr, 1); });
}

// 0 stands for Chinese and 2 for English; the number goes to UseScreen in SetUp.
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, PetLooks, testing::Values(0, 2));

} // namespace
