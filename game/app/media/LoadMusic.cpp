/*
 * Builds a clip's path from folder and name and looks it up in Clips. The fight sounds are first
 * chosen by number, and a number without a sound gives null.
 */
#include "game/app/media/LoadMusic.h"

const Clip *LoadMusic::Load(std::string_view folder, std::string_view name) {
	// The folder brings its own slash: "BG/" and "Fight" make "Sound/BG/Fight". An empty name
	// would leave only the folder, so it is not looked up.
	return name.empty() ? nullptr : Clips::Find("Sound/" + std::string(folder) + std::string(name));
}

const Clip *LoadMusic::GetNewFightSkillSound(int EffectID) {
	constexpr std::string_view Folder = "NewFightSkillSound/";
	switch (EffectID) {
	case 0: return Load(Folder, "skill");
	case 10200:
	case 10201: return Load(Folder, "cure");
	case 10300: return Load(Folder, "revival");
	case 10400:
	case 10401: return Load(Folder, "protect");
	case 10700: return Load(Folder, "suck_blood");
	case 10800:
	case 10801:
	case 10802: return Load(Folder, "breakdown");
	case 20200:
	case 20201: return Load(Folder, "lose_blood");
	case 20400:
	case 20401: return Load(Folder, "confuse");
	default: return nullptr;
	}
}

const Clip *LoadMusic::GetNewFightResultSound(int resultID) {
	if (resultID != 1 && resultID != 2) return nullptr;
	return Load("NewFightSkillSound/", resultID == 1 ? "victory" : "defeat");
}
