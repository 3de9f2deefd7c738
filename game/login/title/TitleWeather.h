#pragma once

#include "engine/scene/Component.h"

/// The weather over the title: rain without end, and now and then lightning with its thunder. Both are pictures that
/// change ten times a second.
class TitleWeather : public Component {
public:
	float ThunderTime = 7; ///< when the next lightning comes, in seconds since the title came up

	void FirstFrame() override;
	void Frame() override;

	/// The following lightning comes 9 to 90 seconds later, the sooner the likelier.
	void PutOffThunder();

private:
	void PlaySounds();

	double StartTime = 0, RainST = 0, ThunderST = 0; ///< game time: of the start, and of each film's last change
};
