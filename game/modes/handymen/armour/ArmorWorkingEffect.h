#pragma once

#include "engine/scene/Component.h"

/// Shakes a picture while the suit is at work. Layouts place it on that.
class ArmorWorkingEffect : public Component {
public:
	void FirstFrame() override;
	void Frame() override;

private:
	float rest = 0;
	double ST = 0; ///< game time of the last jump
};
