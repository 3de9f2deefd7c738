#pragma once

#include "engine/ui/Panel.h"

/// The red dots of the main screen, which tell where there is something to take, to use or to look at. They are worked
/// out one thing a frame, so that no frame pays for all of them.
class RedPoints : public Panel {
public:
	void Frame() override;

	/// Looks again at those that follow from what the player does. Any number of requests during a pass make one
	/// further pass; the other dots are looked at all the time.
	void SetRedHint();
	void CheckPetAwakenRedPointHint();
	/// Whether a main or side task waits to be begun, looked at or handed in.
	void UpdateTaskRedPoint();

private:
	Task Requested();
	Task Continuous();
	void Dot(const char *path, bool on) { At(path)->Show(on); }
	/// Whether a button that is folded away has one.
	bool HidesPoint(const std::string &button);
	/// Whether he can awaken somebody and has not looked yet.
	bool IsAwakeningNews();
	void FollowHero();

	TaskRef requested, continuous;
	bool hasSetRedHintAwait = false;
	size_t pets = 0; ///< in the pet house at the last look
	bool isHome = false, isNewsForHome = false;
};
