#pragma once

#include "game/world/OpenMap.h"

class MapWidgets;
class SceneButtons;
class SceneHerds;
class ScenePuzzles;
class SceneSnares;
class SceneTaskStrip;

enum class PuzzleAnimationType : int {
	着火 = 1, ///< the fire
	漩涡,     ///< the whirlpool
	引水      ///< the water behind the dam
};

/// The scene in which the hero stands: one large picture that can be dragged, with herds, widgets and snares on it, and
/// the scene's task and buttons in front. Each of these is a component of its own in the folders beside this file; here
/// is what the rest of the game asks of the screen. Every scene that is entered gets a new one.
class SceneMapPanel : public Dialog<SceneMapPanel, OpenMap> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	void SetWidgetIDList() override;
	void InitWidgetList() override;
	/// All names, in the language that was chosen just now.
	void ResetWidgetName();
	void InitEventList() override;
	std::optional<Vec3> GetWightPostion(int ID) const override;
	std::optional<Vec3> GetMonsterPostion(int eventID, int monsterID, bool isLocalPosition) const override;
	Vec3 GetGuidePosition(int GuideID) const override;

	bool UseSpecialProp(int type, int id) override;

	/// The strip with the scene's next task. It folds with the main screen.
	void InitTaskData() override;
	void SetTaskRedPoint() override;
	void SetTaskDataTransIsShow(bool IsShow);
	void ShowPassUI(int scene) override;

	void PlayPuzzleAnimation(PuzzleAnimationType type);

private:
	void Init();
	Task Arrive();

	int scene = 0;
	NodeRef map;
	Ref<SceneHerds> herds;
	Ref<MapWidgets> widgets;
	Ref<SceneSnares> snares;
	Ref<ScenePuzzles> puzzles;
	Ref<SceneTaskStrip> strip;
	Ref<SceneButtons> buttons;
	TaskRef tellsPassed;
};
