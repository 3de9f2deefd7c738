#pragma once

#include "engine/ui/Panel.h"

/// The strip on the scene map that names the scene's next task. A tap opens the whole list; one on the book at its end,
/// which stirs from time to time, folds the strip away.
class SceneTaskStrip : public Panel {
public:
	void Created() override;
	/// Without this it is about the scene in which the hero is.
	void SetScene(int scene) { this->scene = scene; }
	void InitTaskData();
	void ShowTask();
	void SetTaskRedPoint();
	/// Whether the scene shows its tasks, and none of them is left.
	bool IsAllTaken() const;

private:
	void OnClickTaskData();
	void OnClickTaskBook();
	Task Stir();

	int scene = 0;
	TaskRef stirring;
};
