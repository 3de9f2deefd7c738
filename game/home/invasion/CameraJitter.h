#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

enum class CameraJitterType {
	HomeInvasion, ///< reveals the entrance of the home invasion half-way
	None,
};

/// Jolts its layer of the screen up and down while everything turns white and clears again.
class CameraJitter : public Component {
public:
	static Global<Ref<CameraJitter>> Me;

	void Init(CameraJitterType type);

	void Created() override { Me = this; }
	void FirstFrame() override;
	void Frame() override;

private:
	NodeRef Cover() const;
	double JitterST = 0; ///< begin, in game time; 0 while idle
	float Direction = 1;
	CameraJitterType jitterType = CameraJitterType::HomeInvasion;
};
