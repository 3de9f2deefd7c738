/*
 * Init binds a voice to the sound of the node, and SetInfo settles its next time, its repeats and
 * whether it plays. Frame then waits for that second of the world day, plays, and calls SetInfo
 * again once the repeats are used up or the weather forbids it.
 */
#include "game/world/weather/WatherAudioPlay.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/scene/Node.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadMusic.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/weather/ThunderPanel.h"
#include "game/world/weather/WeatherEffectPanel.h"
#include "tables/voice_def.h"

COMPONENT_NAME(WatherAudioPlay)

constexpr int Day = 86400;
constexpr int Thunder = 20; ///< the voice that comes with lightning

static int TimeOfDay() { return int(PlayerData::GetWorldInfo()->TheWorldTimeLong % Day); }

/// The weather may have changed since it was settled that it plays, and no lightning comes out of a clear sky.
static bool StillSuits(const CSV::voice_def &voice) {
	// The list starts with weather 55, so 60 reads its entry 5. A world without weather yet gives
	// -55 and is refused.
	int weather = PlayerData::GetWorldInfo()->WeatherID - 55;
	CSV::Ints chances = voice.weather_para();
	return weather >= 0 && weather < chances.size() && chances[weather] > 0;
}

void WatherAudioPlay::Init(int VoiceID) {
	Vdef = CSV::voice_def::Get(VoiceID);
	ThisAudio = node->Find<Sound>("");
	ThisAudio->clip = Vdef ? LoadMusic::GetWeatherAudio(Vdef->name()) : nullptr;
	ThisAudio->Stop();
	if (Vdef) SetInfo();
}

/// Settles when it plays next, how often, and whether at all.
void WatherAudioPlay::SetInfo() {
	IsStart = false;
	NextPlayTime = 0;
	FindTime();
	CSV::Ints times = Vdef->type_para3();
	if (times.size() > 1) PlayTimes = Whim::Range(times[0], times[1] + 1);
	IsPlay = AudioPanel::IsPlayer(*Vdef);
}

void WatherAudioPlay::FindTime() {
	int now = TimeOfDay();
	CSV::Ints times = Vdef->type_para1(), pauses = Vdef->type_para2();
	if (Vdef->type() != 1) {
		IsLoop = false;
		for (int time : times) {
			// A time equal to now is passed over, so one that has just been played is not chosen
			// again.
			if (time <= now) continue;
			NextPlayTime = time;
			return;
		}
		return;
	}
	if (pauses.size() == 1 && pauses[0] == -1) IsLoop = true;
	int pause = pauses.size() > 1 ? Whim::Range(pauses[0], pauses[1]) : 0;
	int from = now;
	if (times.size() > 1) {
		int start = times[0], end = times[1];
		// A window may span midnight: from 72000 to 18000 it holds when now is after the start or
		// before the end.
		bool inside = end >= start ? start <= now && now <= end : now > start || now < end;
		if (!inside) from = start;
	}
	NextPlayTime = (from + pause) % Day;
}

void WatherAudioPlay::Frame() {
	if (!ThisAudio || !ThisAudio->clip) return;
	const GameSystem &settings = FileSaveData::Me->GSystem;
	if (!settings.IsOpenSound) return ThisAudio->Stop();
	// Settling anew in each frame of sleep keeps the hero from waking to a time that went by.
	if (PlayerData::GetHero()->heroState.IsSleep) return SetInfo();
	if (auto volume = ReadFloat(settings.SoundVolume)) ThisAudio->volume = *volume;
	if (ThisAudio->Playing()) return;

	int late = (TimeOfDay() - NextPlayTime + Day) % Day; // also when midnight came between
	// Planned for 86390 and now at 5, it is 15 seconds late and plays. Planned ten seconds ahead,
	// it counts as 86390 late and waits. Repeats skip this test through IsStart.
	if (!IsStart && late >= 100) return;
	if (!IsPlay || !StillSuits(*Vdef)) return SetInfo();
	ThisAudio->loop = IsLoop;
	ThisAudio->Play();
	bool isSeen = Vdef->id() == Thunder && !WeatherEffectPanel::IsSheltered();
	if (isSeen && !LoadPanel::PanelIsActive("ThunderPanel")) Open<ThunderPanel>();
	IsStart = true;
	if (!IsLoop && --PlayTimes <= 0) SetInfo();
}
