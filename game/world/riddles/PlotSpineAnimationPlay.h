#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <vector>

/// A short scene without words within a riddle: pictures that fade into each other.
class PlotSpineAnimationPlay : public Dialog<PlotSpineAnimationPlay> {
public:
	/// Plays "PathName/AnimationName_1" and those that follow, in place of what is playing. Without any it ends at
	/// once.
	void Init(std::string PathName, std::string AnimationName, std::function<void()> FinishCallback);
	void OnClose() { LoadPanel::ClosePanel(node); }

private:
	Task Play(std::vector<const Sprite *> frames, std::function<void()> FinishCallBack);
};
