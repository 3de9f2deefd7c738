#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"
#include "game/world/clock/FunctionOpening.h"
#include "game/world/clock/ServiceTime.h"
#include "game/world/clock/UpdateChains.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// The world's clock, there from the start to the end of the program. Once a game has been entered it turns played
/// seconds into world seconds, 200 for each, and starts what happens every world day, hour and minute. Since it runs in
/// every frame, it also saves the game when somebody has asked for it, and sees when the hero is dead.
class TimeSchedule : public Component, public ServiceTime, public UpdateChains, public FunctionOpening {
public:
	static Global<Ref<TimeSchedule>> Me;

	float TimeSpeedPara = 1; ///< how fast it goes; never faster than normal while the hero is awake
	bool TimeIsRun = false;  ///< a game has been entered

	void TimeStartRun();
	void StopTimeRun();
	/// Ends everything that runs on the clock: chains, waits and delayed calls.
	void StopCoroutines() { StopAll(); }

	/// The day of the present world, counted from 0, and its hour.
	static int GetDay();
	static int GetHour();

	/// Has the game saved at the end of this frame, or half a second after the last such save.
	void NeedSaveFile();
	/// The same for what the player has just got or paid for: chance, skill or minutes may have been in it. The doors
	/// of rewards and costs ask for it, so a rule needs no word of its own.
	static void KeepGains();

	/// Cancels a call that is still to come.
	struct DelayCallbackObject {
		bool isCanceled = false;
	};
	using Delayed = std::shared_ptr<DelayCallbackObject>;
	/// Calls back after so many seconds of game time, as soon as a condition holds, or after so many frames.
	Delayed DelayCallback(float time, std::function<void()> callback);
	Delayed DelayCallback(std::function<bool()> condition, std::function<void()> callback);
	Delayed DelayCallbackByFrame(int frame, std::function<void()> callback);

	/// Reads the layouts of the largest panels ahead.
	void LoadBigPanel();
	/// When a game is entered: gives pets of older saves an id of their own, and removes abilities that no weapon has.
	void CheckPet();
	void ClearObsoleteWords();

	void Created() override { Me = this; }
	void LateFrame() override;

private:
	static bool StandsStill();
	void GoOn();
	void Advance();
	void NoticeChanges();
	void DeadState();
	void CountStay();
	void PreloadAdvert();
	void CheckNeedSaveFile();
	static Task CallAfter(float time, std::function<void()> callback, Delayed handle);
	static Task CallWhen(std::function<bool()> condition, std::function<void()> callback, Delayed handle);
	static Task CallAfterFrames(int frames, std::function<void()> callback, Delayed handle);
	static Task PreloadPanels();
	static Task GivePetsIds();
	static Task RemoveWords(std::vector<std::string> codes);

	/// Played time up to which world time has been made of it, in seconds × 200; 0 before the first.
	double St = 0;
	double due = 0;        ///< what is left of a world second
	double StayTimeST = 0; ///< game time at which the stay on this map was last counted on

	bool needSaveFile = false, hasWaitSaveFile = false;
	double lastSaveFileTime = 0; ///< real seconds since the start; or when the game was entered
	std::optional<double> lastTouch; ///< real seconds; empty once what came of it has been saved
};
