#pragma once

#include "game/world/scenes/SceneMapPanel.h"

/// What the scene map shows of the three riddles of the first chapter, fire, whirlpool and water: the animation that
/// each plays once, the stories around them, and the part of the tutorial that leads to the first.
class ScenePuzzles : public Panel {
public:
	void Created() override;
	void Hidden() override;
	/// When the scene stands.
	void Begin();
	void Play(PuzzleAnimationType type);

	/// On arrival: goes on with the tutorial of the fire, or with the story behind it. True when that story has the
	/// screen.
	bool LeadOn();
	/// Tells the next piece of the story of the city in the fog. False when all of it has been told.
	static bool GoOnWithCityStory();
	/// On arrival: what has come of the widgets that were used.
	void TellWhatHappened();

	/// Notes which riddles have begun and ended, for their tabs among the scene's tasks.
	void RecordPuzzleState();
	/// The burnt ground is there as long as the riddle that the fire uncovered.
	void ShowPuzzleMapPart();
	/// In every frame: points the way to it while the tutorial asks the player to drag the map there.
	void ShowGuideArrow();

private:
	void ResumeTutorial();
	Task WatchWater();
	Task Fire();
	Task Whirlpool();
	Task Water();
	Task AfterFire();
	void AfterWhirlpool();
	void ScrollTo(Vec2 place, std::function<void()> then = {});
	void Animate(PuzzleAnimationType type, Vec2 place, float startScale, float seconds, std::function<void()> then);
	void NoteSeen(PuzzleAnimationType type);
	void HideWidget(int id);
	void FadeInWidget(int id);
	bool IsListed(int id) const;

	Ref<MapWidgets> widgets;
	NodeRef map, burntGround, arrow, arrowBox;
};
