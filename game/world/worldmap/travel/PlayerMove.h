#pragma once

#include "engine/scene/Node.h"

/// The hero's head on the world map. It walks when he is on a journey, and opens what he meets on the way and at its
/// end.
class PlayerMove : public Component {
public:
	void Shown() override;
	void Hidden() override { ShowWalking(false); }
	void Frame() override;

private:
	void ShowPlace();
	void ShowWalking(bool walks);

	bool isWalking = false;
};
