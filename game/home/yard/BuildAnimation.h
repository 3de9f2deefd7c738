#pragma once

#include "engine/scene/Component.h"

/// The hammer that swings over a building site.
class BuildAnimation : public Component {
public:
	void Shown() override { Run(UpdateBuildImage()); }

private:
	Task UpdateBuildImage();
};
