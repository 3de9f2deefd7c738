#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <string_view>

class Sound;
struct Clip;
struct GameSystem;
namespace CSV {
class voice_def;
}

/// All music and sounds of the game, each kind on a channel of its own. What already plays is left alone, something
/// else on the same channel takes its place. The player's switches and volumes hold once SetGSystem has been called.
class AudioPanel : public Panel {
public:
	static Global<Ref<AudioPanel>> Me;
	void Created() override;

	/// Takes over the switches and volumes from the settings.
	void SetGSystem();
	void SetVolume();
	/// How fast, and so how high, the sounds of fights play.
	void SetEventSoundSpeed(float Speed);

	/// "BG" in the game, "OldBG" in menus. Event music, such as "Fight" and "Collect", lets it rest.
	void SetBGAudio(std::string_view BGName);
	void SetEventBGAudio(std::string_view BGName);
	/// What the music of a fight or a line-up let rest goes on.
	void EndEventAudio();
	/// What is heard in the menus, or the island's own where the last of them has closed.
	void SetMenuAudio();
	/// Ends the menus' music if that was the last of them.
	void LeaveMenus();
	/// For the music switch of the settings.
	void PlayAudioMusic();
	void StopAudioMusic();

	/// Nothing: the sounds of InitWeatherSound follow the weather by themselves.
	void SetWeatherAudio(int WeatherID) {}
	/// Gives the hero's map its sounds of this season.
	void InitWeatherSound();
	/// Draws whether a sound of the surroundings is to be heard in the present weather.
	static bool IsPlayer(const CSV::voice_def &Vdef);

	void SetMonsterAudio(std::string_view Name);
	void SetMonsterAtt(std::string_view Name);
	void SetMonsterInjure(std::string_view Name);
	void SetPetAtt(std::string_view Name);
	void SetPetInjure(std::string_view Name);
	void StopPetAtt(std::string_view Name);
	void SetPlayerAtt(std::string_view Name);
	void SetPlayerInjure(std::string_view Name);

	void SetNewFightSkillSound(int SkillEffectID);
	void SetNewFightResultSound(int ResultID); ///< 1 victory, 2 defeat
	void PlayBuffAddHpSound(int SkillEffectID);

	/// "type" and "Knock" while a story is being written, "Toast" and "Reward".
	void SetOtherSound(std::string_view Name);
	void StopOtherSound();

	/// These go on until they are stopped.
	void PlayMovAudio();
	void StopMoveAudio();
	void PlayClockSound();
	void StopClockSound();

	void SetUIOverAudio(); ///< a panel opens
	void SetClickBtnAudio();

private:
	bool MusicOn() const;
	bool SoundOn() const;
	bool SetMusic(Ref<Sound> channel, std::string_view name);

	Ref<Sound> BGAudio, EventBGAudio, SeasonAudio, WeatherAudio;
	Ref<Sound> UIOverAudio, MonsterAudio, PetAudio, PlayerAudio, MoveAudio, ClickBtnAudio, NewFightSkillSound,
	    NewFightResult, BuffAddHpSound, OtherSound, ClockSound;
	NodeRef WeatherItemTrans, WeatherListTrans;
	const GameSystem *GSystem = nullptr;
};
