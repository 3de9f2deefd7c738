#pragma once

#include "engine/scene/Node.h"

/// The birds of the first morning: they call a few times in a row, and are gone when that or the morning is over.
class BridAudioPlay : public Component {
public:
	bool IsLoop = false; ///< they never tire
	FIELDS(IsLoop)

	void Frame() override;

private:
	int PlayTimes = 7;
	bool IsStart = false;
};
