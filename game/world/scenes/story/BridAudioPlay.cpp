/*
 * Plays a bird call several times in a row early in world time, checking clock, settings and sound
 * in every frame, and removes its node when the calls or the morning are over.
 */
#include "game/world/scenes/story/BridAudioPlay.h"

#include "engine/sound/Sound.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameSystem.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"

COMPONENT_NAME(BridAudioPlay)

void BridAudioPlay::Frame() {
	constexpr int FirstCall = 1200, Patience = 100, MorningEnds = 14400; // world seconds
	if (!TimeSchedule::Me || !TimeSchedule::Me->TimeIsRun) return;
	int64_t now = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	if (now > MorningEnds) return node->Remove();
	auto call = node->Get<Sound>();
	if (!call || !call->clip) return;
	const GameSystem &settings = FileSaveData::Me->GSystem;
	if (!settings.IsOpenSound) return call->Stop();
	call->volume = ToFloat(settings.SoundVolume);
	if (call->Playing()) return;
	if (PlayTimes < 1) return node->Remove();
	// Only the first call is bound to the window from 1200 to 1299. If it is missed, nothing plays
	// and the node stays until the morning ends.
	if (!IsStart && (now < FirstCall || now >= FirstCall + Patience)) return;
	call->Play();
	IsStart = true;
	if (!IsLoop) PlayTimes--;
}
