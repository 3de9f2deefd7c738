#pragma once

#include "engine/base/Report.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

/// A game on the first beach, in which map elements and riddles are opened by their ids and played with a finger.
class RiddleWorld : public PlayingTest {
protected:
	enum : int { Material = 1, Food = 100, Riddle = 106, Stone = 10000, Timber = 10002, Clay = 10008, Rope = 10017 };

	std::vector<std::string> events; ///< that the statistics were told

	void SetUp() override {
		game.Begin("ashore");
		TalkingDataMoudle::Events->Add([&events = events](auto &event) { events.push_back(event.name); });
	}
	void TearDown() override { TalkingDataMoudle::Events->Clear(); }

	static MapWidgetNature &State(int element) {
		MapInfoModule::AddMapWidgetNature(element);
		return *MapInfoModule::StateOf(*CSV::part_respond_event_def::Get(element));
	}
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }
	/// Makes it exactly as many, without a pop-up.
	static void Have(int type, int id, int count) {
		BackpackModule::DeleteProp(type, id, Owned(type, id));
		if (count > 0) DropModule::AddDropProp(type, id, count, DropPropWay::其他);
		LoadPanel::ClosePanel("SolvingPuzzlesInfoPanel");
	}
	static NodeRef At(const std::string &path) { return Canvas::Node()->At(path); }
	/// The last part of the path of the picture that is shown there.
	static std::string Picture(const std::string &path) {
		return std::string(At(path)->Get<Image>()->sprite->OwnName());
	}

	/// Taps through the story that is being told, and gives its lines.
	std::string Listen() {
		std::string told;
		for (int lines = 0; lines < 10 && IsOpen("HintPlotPanel"); lines++) {
			game.Pass(0.6);
			told += Read("HintPlotPanel/1/Desc") + Read("HintPlotPanel/2/Desc");
			Do("tap HintPlotPanel/BG");
		}
		return told;
	}

	/// Opens a riddle at one of its units, behind the opening stories.
	MapWidgetNature &OpenUnit(int element, int unit) {
		MapWidgetNature &state = State(element);
		state.NowEvent = unit;
		state.puzzleProgress.IsLoadStartPlot = true;
		Open<PuzzlePanel>()->Init(state);
		game.Pass(0.1);
		return state;
	}

	/// A tap without the pause that a player would make.
	void Tap(NodeRef widget) {
		game.Pass(1 / 60.0);
		Input::Press(Canvas::ToScreen(widget->WorldPos()));
		game.Pass(2 / 60.0);
		Input::Release();
		game.Pass(2 / 60.0);
	}

	/// Takes the help that is being offered, for an advert.
	void WatchAdvert() {
		Do("tap AdFunctionPanel/*/*/*/AD/Go");
		Do("tap AdvertisementHintPanel/1/Button");
		Do("wait 5.2");
	}

	/// The game is saved as it is in this frame; then the power fails.
	void SaveAndKill() {
		SlotSave::End(); // else this save would wait for one that is being written
		Game::Save();
		game.Restart();
		Do("resume");
	}
};
