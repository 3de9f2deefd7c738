#pragma once

#include "engine/sound/Clip.h"

#include <string_view>

/// The game's sounds by folder and name. None where there is no such sound: then nothing plays.
class LoadMusic {
public:
	static const Clip *GetBGAudio(std::string_view Name) { return Load("BG/", Name); }
	static const Clip *GetMonsterAudio(std::string_view Name) { return Load("Monster/", Name); }
	static const Clip *GetMonsterAtt(std::string_view Name) { return Load("Monster/Att/", Name); }
	static const Clip *GetMonsterInjure(std::string_view Name) { return Load("Monster/Injure/", Name); }
	static const Clip *GetPlayerAtt(std::string_view Name) { return Load("Player/Att/", Name); }
	static const Clip *GetPlayerInjure(std::string_view Name) { return Load("Player/Injure/", Name); }
	static const Clip *GetWeatherAudio(std::string_view Name) { return Load("Weather/", Name); }
	static const Clip *GetOtherSound(std::string_view Name) { return Load("OtherSound/", Name); }

	/// By the effect of a skill in a formation fight; most have none.
	static const Clip *GetNewFightSkillSound(int EffectID);
	/// 1 victory, 2 defeat.
	static const Clip *GetNewFightResultSound(int resultID);

private:
	static const Clip *Load(std::string_view folder, std::string_view name);
};
