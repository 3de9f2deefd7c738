#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

namespace CSV {
class instance_def;
}

/// What a scene is like, how far it is and what has been done there; and the way to it.
class SceneInfoPanel : public Dialog<SceneInfoPanel>, public GuideTarget {
public:
	void Init(int SceneID);
	Vec3 GetGuidePosition(int) const override { return PositionOf(At("Button")); }
	void Created() override;

	static bool HasMarks(const CSV::instance_def &scene);
	/// A line for each of the events that mark the scene, red while it has not been passed.
	static std::vector<std::string> PassCondtionString(const CSV::instance_def &scene);

private:
	void ShowConditions(const CSV::instance_def &scene);
	void OnClickBtn();
	void OnClickRet();
	void OnClickHelp(NodeRef button);

	int DestinationSceneID = 0;
};
