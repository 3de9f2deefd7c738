/*
 * Plays music and sounds through Sound nodes that Created looks up by name, so Created has to run
 * before a channel is used. Music and effects start only if their switch in GSystem is on, and
 * both switches count as off until SetGSystem has set the pointer. The two music channels give way
 * to each other: event music pauses the background, and the background's return stops the event.
 * Sounds of fights get their clip from LoadMusic and share the helper `Play`. InitWeatherSound
 * works apart from these channels and clones a node for each voice of the map.
 */
#include "game/app/media/AudioPanel.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "engine/sound/Sound.h"
#include "game/app/media/LoadMusic.h"
#include "game/login/title/StartUIPanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/weather/WatherAudioPlay.h"
#include "tables/instance_def.h"
#include "tables/survive_instance_def.h"
#include "tables/voice_def.h"

Global<Ref<AudioPanel>> AudioPanel::Me;

COMPONENT_NAME(AudioPanel)
SCREEN(AudioPanel, .stays = true)

void AudioPanel::Created() {
	Me = this;
	BGAudio = Find<Sound>("BG");
	EventBGAudio = Find<Sound>("EventBG");
	SeasonAudio = Find<Sound>("Season");
	WeatherAudio = Find<Sound>("Weather");
	UIOverAudio = Find<Sound>("UIOver");
	MonsterAudio = Find<Sound>("Monster");
	PetAudio = Find<Sound>("Pet");
	PlayerAudio = Find<Sound>("Player");
	MoveAudio = Find<Sound>("Move");
	ClickBtnAudio = Find<Sound>("ClickBtn");
	NewFightSkillSound = Find<Sound>("NewFightSkill");
	NewFightResult = Find<Sound>("NewFightResult");
	BuffAddHpSound = Find<Sound>("BuffAddHp");
	OtherSound = Find<Sound>("OtherSound");
	ClockSound = Find<Sound>("Clock");
	// WeatherItem is the template that InitWeatherSound clones, WeatherList the parent that holds
	// the clones.
	WeatherItemTrans = At("WeatherItem");
	WeatherListTrans = At("WeatherList");
}

// Settings

void AudioPanel::SetGSystem() {
	// Keeps a pointer into the save data, not a copy, so a changed switch holds from the next
	// sound on. Volumes are copied into the channels and need another SetVolume after a change.
	GSystem = &FileSaveData::Me->GSystem;
	SetVolume();
}

void AudioPanel::SetVolume() {
	if (!GSystem) return;
	// The volumes need parsing. One that yields no number leaves its channels as loud as they
	// were.
	if (auto volume = ReadFloat(GSystem->MusicVolume))
		for (auto &channel : {BGAudio, EventBGAudio, SeasonAudio, WeatherAudio}) channel->volume = *volume;
	if (auto volume = ReadFloat(GSystem->SoundVolume))
		for (auto &channel : {UIOverAudio, MonsterAudio, PetAudio, PlayerAudio, MoveAudio, ClickBtnAudio,
		                      NewFightSkillSound, NewFightResult, BuffAddHpSound, OtherSound, ClockSound})
			channel->volume = *volume;
}

void AudioPanel::SetEventSoundSpeed(float Speed) {
	for (auto &channel : {MonsterAudio, PlayerAudio, PetAudio, NewFightSkillSound, BuffAddHpSound})
		channel->pitch = Speed;
}

bool AudioPanel::MusicOn() const { return GSystem && GSystem->IsOpenMusic; }
bool AudioPanel::SoundOn() const { return GSystem && GSystem->IsOpenSound; }

// Music

/// False when it was playing already.
bool AudioPanel::SetMusic(Ref<Sound> channel, std::string_view name) {
	// The clip is changed only when the name differs, so asking for the paused track again keeps
	// its clip and lets it go on.
	if (!channel->clip || channel->clip->name != name) channel->clip = LoadMusic::GetBGAudio(name);
	if (channel->Playing()) return false;
	channel->Play();
	return true;
}

void AudioPanel::SetBGAudio(std::string_view BGName) {
	// The event channel is stopped only if the background really started. After
	// SetEventBGAudio("Fight") the background is paused, so SetBGAudio("BG") starts it again and
	// ends "Fight".
	if (MusicOn() && SetMusic(BGAudio, BGName)) EventBGAudio->Stop();
}

void AudioPanel::SetEventBGAudio(std::string_view BGName) {
	// Pause rather than Stop, so that EndEventAudio can let the same track go on.
	if (MusicOn() && SetMusic(EventBGAudio, BGName)) BGAudio->Pause();
}

void AudioPanel::EndEventAudio() {
	SetEventSoundSpeed(1);
	// Asks for the clip that the channel already holds, whether "BG" or "OldBG"; "BG" is only for
	// a channel that has had none yet.
	SetBGAudio(BGAudio->clip ? BGAudio->clip->name : "BG");
}

/// A screen that hides how the hero is counts as one, and so does the title.
static bool IsInMenu() {
	return !MainPanel::Me || LoadPanel::ExistenceOtherPanel("") || Screen::AnyOpen(&Screen::hidesHealth);
}

void AudioPanel::SetMenuAudio() { SetBGAudio(IsInMenu() ? "OldBG" : "BG"); }

void AudioPanel::LeaveMenus() {
	// Playing is asked first, so the clip's name is read only while there is music. Other tracks
	// than "OldBG" are left alone.
	if (BGAudio->Playing() && BGAudio->clip->name == "OldBG" && !IsInMenu()) SetBGAudio("BG");
}

void AudioPanel::PlayAudioMusic() {
	// Looks at the title alone, not at IsInMenu: music switched on from a panel within the game is
	// "BG".
	SetBGAudio(StartUIPanel::Me ? "OldBG" : "BG");
	SetWeatherAudio(PlayerData::GetWorldInfo()->WeatherID);
}

void AudioPanel::StopAudioMusic() {
	BGAudio->Stop();
	SeasonAudio->Stop();
	WeatherAudio->Stop();
}

// Surroundings

/// The sounds that a map's row lists for a season.
template<class Map> static std::vector<int> SoundsOf(const Map *map, int season) {
	if (!map) return {};
	switch (season) {
	case 51: return map->spring();
	case 52: return map->summer();
	case 53: return map->autumn();
	// Winter is also the answer for season ids other than 51 to 53.
	default: return map->winter();
	}
}

void AudioPanel::InitWeatherSound() {
	// Clears the clones of the last call first; otherwise the sounds of the old map or season
	// would go on beside the new ones.
	DeleteNoUsePanel::DeleteChild(WeatherListTrans, "");
	// On the causeway his own map stays the scene from which he came.
	int map = NewSceneMapPanel_Backup::Me ? CausewayVisit::Causeway : PlayerData::GetHero()->MoveState.MapID;
	int season = PlayerData::GetWorldInfo()->SeasonID;
	// Ids from 100000 to 109999, both included, have their rows in survive_instance_def, the rest
	// in instance_def.
	bool survival = map >= 100000 && map <= 109999;
	for (int voice : survival ? SoundsOf(CSV::survive_instance_def::Get(map), season)
	                          : SoundsOf(CSV::instance_def::Find(map), season)) {
		// A 0 in the list is an empty place, not a voice.
		if (voice == 0) continue;
		NodeRef item = WeatherItemTrans->Clone(WeatherListTrans);
		item->Show(true);
		item->Find<WatherAudioPlay>("")->Init(voice);
	}
}

bool AudioPanel::IsPlayer(const CSV::voice_def &Vdef) {
	// The columns of weather_para start with weather 55, so weather 57 reads chances[2]. A weather
	// outside the list gives false without a draw.
	int weather = PlayerData::GetWorldInfo()->WeatherID - 55;
	CSV::Ints chances = Vdef.weather_para();
	// The chance is in ten-thousandths and the comparison is strict: 2500 passes on draws from 1
	// to 2499, and 0 or 1 cannot pass.
	return weather >= 0 && weather < chances.size() && Whim::Range(1, 10000) < chances[weather];
}

// Fights

static void Play(const Ref<Sound> &channel, const Clip *clip) {
	// The clip is set before Playing is asked, so a channel that is still playing with it is not
	// started over.
	channel->clip = clip;
	if (!channel->Playing()) channel->Play();
}

void AudioPanel::SetMonsterAudio(std::string_view Name) {
	// Cries, attacks and injuries of monsters share one channel, so the latest takes the place of
	// the one before.
	if (SoundOn()) Play(MonsterAudio, LoadMusic::GetMonsterAudio(Name));
}
void AudioPanel::SetMonsterAtt(std::string_view Name) {
	if (SoundOn()) Play(MonsterAudio, LoadMusic::GetMonsterAtt(Name));
}
void AudioPanel::SetMonsterInjure(std::string_view Name) {
	if (SoundOn()) Play(MonsterAudio, LoadMusic::GetMonsterInjure(Name));
}
void AudioPanel::SetPetAtt(std::string_view Name) {
	// Pets use the clips of monsters but a channel of their own, so both can be heard at once.
	if (SoundOn()) Play(PetAudio, LoadMusic::GetMonsterAtt(Name));
}
void AudioPanel::SetPetInjure(std::string_view Name) {
	if (SoundOn()) Play(PetAudio, LoadMusic::GetMonsterInjure(Name));
}
void AudioPanel::StopPetAtt(std::string_view Name) {
	if (SoundOn()) PetAudio->Stop();
}
void AudioPanel::SetPlayerAtt(std::string_view Name) {
	if (SoundOn()) Play(PlayerAudio, LoadMusic::GetPlayerAtt(Name));
}
void AudioPanel::SetPlayerInjure(std::string_view Name) {
	if (SoundOn()) Play(PlayerAudio, LoadMusic::GetPlayerInjure(Name));
}

void AudioPanel::SetNewFightSkillSound(int SkillEffectID) {
	const Clip *clip = SoundOn() ? LoadMusic::GetNewFightSkillSound(SkillEffectID) : nullptr;
	// An effect without a sound leaves the channel and its clip as they are.
	if (clip) Play(NewFightSkillSound, clip);
}
void AudioPanel::SetNewFightResultSound(int ResultID) {
	const Clip *clip = SoundOn() ? LoadMusic::GetNewFightResultSound(ResultID) : nullptr;
	if (clip) Play(NewFightResult, clip);
}
void AudioPanel::PlayBuffAddHpSound(int SkillEffectID) {
	if (SoundOn()) Play(BuffAddHpSound, LoadMusic::GetNewFightSkillSound(SkillEffectID));
}

// Everything else

void AudioPanel::SetOtherSound(std::string_view Name) {
	if (SoundOn()) Play(OtherSound, LoadMusic::GetOtherSound(Name));
}
// Stopping does not ask the switch, so a sound that began before the switch went off can still be
// ended.
void AudioPanel::StopOtherSound() { OtherSound->Stop(); }

void AudioPanel::PlayMovAudio() {
	// Safe to call again and again while the hero moves: a running sound is not started over.
	if (SoundOn() && !MoveAudio->Playing()) MoveAudio->Play();
}
void AudioPanel::StopMoveAudio() { MoveAudio->Stop(); }
void AudioPanel::PlayClockSound() {
	if (SoundOn() && !ClockSound->Playing()) ClockSound->Play();
}
void AudioPanel::StopClockSound() { ClockSound->Stop(); }

void AudioPanel::SetUIOverAudio() {
	// No check for Playing here or in SetClickBtnAudio: every call plays anew.
	if (SoundOn()) UIOverAudio->Play();
}
void AudioPanel::SetClickBtnAudio() {
	if (SoundOn()) ClickBtnAudio->Play();
}
