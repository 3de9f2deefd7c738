/*
 * Matches the sound of its node to the weather in each frame, so nobody has to tell it of a
 * change. It obeys the music switch, not the one for sounds.
 */
#include "game/world/weather/WeatherEffectSound.h"

#include "engine/scene/Node.h"
#include "engine/sound/Sound.h"
#include "game/app/media/LoadMusic.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"

COMPONENT_NAME(WeatherEffectSound)

/// Rain and storm sound alike; empty for the silent weathers.
static std::string_view SoundOf(int weather) {
	return weather == 56 || weather == 60 ? "56" : weather == 59 ? "59" : "";
}

void WeatherEffectSound::Frame() {
	auto sound = node->Find<Sound>("");
	int weather = PlayerData::GetWorldInfo()->WeatherID;
	if (!FileSaveData::Me->GSystem.IsOpenMusic) return sound->Stop();
	std::string_view name = SoundOf(weather);
	if (name.empty()) return sound->Stop();
	// The clip is looked up only when its name differs, so a running sound is not disturbed.
	if (!sound->clip || sound->clip->name != name) {
		const Clip *clip = LoadMusic::GetWeatherAudio(name);
		if (!clip) return;
		sound->clip = clip;
	}
	if (!sound->Playing()) sound->Play();
}
