#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

namespace CSV {
class voice_def;
}

/// One sound of the surroundings, such as gulls by day or the bell at noon. It plays at its times of the world day, and
/// only in the weathers that its row of voice_def allows.
class WatherAudioPlay : public Component {
public:
	void Init(int VoiceID);
	void Frame() override;

private:
	void SetInfo();
	void FindTime();

	const CSV::voice_def *Vdef = nullptr;
	Ref<Sound> ThisAudio;
	int NextPlayTime = 0; ///< second of the world day
	int PlayTimes = 0;    ///< how often it still plays in a row
	bool IsLoop = false, IsStart = false;
	bool IsPlay = true; ///< the weather allows it this time
};
