#pragma once

#include <string>

namespace CSV {
class artifact_show_def;
}

/// The show boxes: each is for one artifact, which then adds to attributes of the hero or his pets, more with each
/// star.
class ArtifactShowModule {
public:
	/// Whether something new can be done there, and always until the player has been led through the room.
	static bool IsShowRedPoint();
	/// Whether a box can be opened or filled.
	static bool HasNews(const CSV::artifact_show_def &box);
	static float GetHeroAddAttrib(int AttribID);
	static float GetPetAddAttrib(int AttribID);

	enum State { Locked, Empty, Filled };
	static State StateOf(int box);
	/// Whether its conditions are met.
	static bool BoxIsUnLock(const CSV::artifact_show_def &box);
	/// Some open by themselves.
	static bool OpensItself(const CSV::artifact_show_def &box);
	/// What it takes to open it, and whether that is done, line by line.
	static std::string GetConditionDesc(const CSV::artifact_show_def &box);
	/// Opens a box whose conditions are met; puts in its artifact, if the player owns it.
	static bool Open(const CSV::artifact_show_def &box);
	static bool Place(const CSV::artifact_show_def &box);
	/// What an effect of the box is worth at the stars that its artifact has.
	static float BonusOf(const CSV::artifact_show_def &box, int effect);
};
