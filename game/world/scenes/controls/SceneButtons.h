#pragma once

#include "engine/ui/Panel.h"

namespace CSV {
class instance_def;
}

/// The buttons at the scene map's right edge: the way out, the snares, and gathering by itself.
class SceneButtons : public Panel {
public:
	void Created() override;
	/// In every frame: they come when the player has earned them, and follow the screen's size.
	void Update();
	void ShowCaptions();

private:
	void Place();

	const CSV::instance_def *scene = nullptr;
	NodeRef snares, automatic;
	Vec2 placedFor; ///< the size of the canvas
	bool isRowFolded = false;
};
