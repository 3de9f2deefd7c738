/*
 * Plays two films of pictures over the title and keeps their sounds in step with the settings.
 * Frame compares the game clock with the time of each film's last change, and PutOffThunder sets
 * when the next lightning is due.
 */
#include "game/login/title/TitleWeather.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/scene/Node.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/FileSaveData.h"
#include "game/world/weather/WeatherSprite.h"

COMPONENT_NAME(TitleWeather)

static constexpr double CDTime = WeatherSprite::CDTime;

void TitleWeather::FirstFrame() { StartTime = Clock::Game(); }

void TitleWeather::Frame() {
	double now = Clock::Game();
	auto rain = node->Find<Image>("Rain"), thunder = node->Find<Image>("Thunder");
	// Rain that is still hidden starts at once, without waiting for CDTime.
	if (!rain->node->Shown() || now - RainST > CDTime) {
		rain->node->Show(true);
		WeatherSprite::ShowNext(*rain, LoadSprite::GetRain);
		RainST = now;
	}

	// ThunderTime counts from StartTime and is only ever added to.
	if (now - StartTime > ThunderTime) {
		thunder->sprite = LoadSprite::GetThunder(1);
		thunder->node->Show(true);
		ThunderST = now;
		if (FileSaveData::Me->GSystem.IsOpenSound) node->Find<Sound>("ThunderAudio")->Play();
		PutOffThunder();
	} else if (thunder->node->Shown() && now - ThunderST > CDTime) {
		// The result of ShowNext decides whether the lightning stays in sight.
		thunder->node->Show(WeatherSprite::ShowNext(*thunder, LoadSprite::GetThunder));
		ThunderST = now;
	}
	PlaySounds();
}

void TitleWeather::PutOffThunder() {
	constexpr int Most = 10;
	int steps = 1;
	while (steps < Most && Whim::Range(0, 10000) >= 5000) steps++;
	ThunderTime += float(9 * steps);
}

void TitleWeather::PlaySounds() {
	const GameSystem &system = FileSaveData::Me->GSystem;
	auto rain = node->Find<Sound>("RainAudio");
	// Set in each frame, so a change in the settings is heard at once.
	rain->volume = ToFloat(system.MusicVolume);
	node->Find<Sound>("ThunderAudio")->volume = ToFloat(system.SoundVolume);
	if (!system.IsOpenMusic)
		rain->Stop();
	else if (!rain->Playing())
		rain->Play();
}
