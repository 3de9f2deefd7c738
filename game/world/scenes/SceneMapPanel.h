#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

class MapWidgets;
class SceneButtons;
class SceneHerds;
class ScenePuzzles;
class SceneSnares;
class SceneTaskStrip;

enum class PuzzleAnimationType : int { 着火 = 1, 漩涡, 引水 };

/// The scene in which the hero stands: one large picture that can be dragged, with herds, widgets and snares on it, and
/// the scene's task and buttons in front. Each of these is a component of its own in the folders beside this file; here
/// is what the rest of the game asks of the screen. Every scene that is entered gets a new one.
class SceneMapPanel : public Dialog<SceneMapPanel>, public GuideTarget {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	/// Whether the map is being dragged; what stands on it takes no taps meanwhile.
	bool IsMoveMap = false;
	void SetIsMoveMap(bool info);
	/// The question with which the handler of a tap on the map begins.
	static bool TakesTap();

	/// What stands on the map now, and its widgets anew.
	void SetWidgetIDList();
	void InitWidgetList();
	/// Their names in the language that was chosen just now.
	void ResetWidgetName();
	/// All herds anew, after one was exchanged for a stronger one.
	void InitEventList();
	/// Where a widget stands, and a herd of an event; the latter also within the map's picture.
	Vec3 GetWightPostion(int ID) const;
	Vec3 GetMonsterPostion(int eventID, int monsterID, bool isLocalPosition) const;
	Vec3 GetGuidePosition(int GuideID) const override;

	/// Takes up an item to catch something here. Tells whether that was possible.
	void UseSpecialProp(int type, int id, std::function<void(bool)> callback);

	/// The strip with the scene's next task: fills it anew, looks for news of its riddle, folds it with the main
	/// screen.
	void InitTaskData();
	void SetTaskRedPoint();
	void SetTaskDataTransIsShow(bool IsShow);
	/// Tells that the scene is passed, as soon as nothing else has the screen.
	void ShowPassUI();

	void PlayPuzzleAnimation(PuzzleAnimationType type);

private:
	void Init();
	Task Arrive();
	Task TellPassed();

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
