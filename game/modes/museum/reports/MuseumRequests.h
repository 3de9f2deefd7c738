#pragma once

#include "engine/base/Signal.h"
#include "game/save/Records.h"

#include <functional>
#include <string_view>
#include <vector>

class Json;
struct PropInfo;

namespace Museum {

/// What the museum asks of the game service. Requests that the player began show the loading panel, and tell him when
/// they are refused; `then` runs only when they were granted. Part of Museum.
class MuseumRequests {
public:
	/// Lets the player in.
	static void OpenMuseumPanel();
	/// Brings the museum up to date, and asks for its rules and machines where those are not fresh. `then` runs when
	/// the player may enter; else he is told why not.
	static void Prepare(std::function<void()> then);
	/// Asks anew for the state of the museum on the screen, unless that is fresh; `then` runs in any case but a
	/// failure.
	static void GetMuseumResourceInfo(std::function<void()> then, bool showLoading);
	/// On another day there are new raids and likes, wherever the player is in the museums. Then comes `dayBegan`.
	static void BeginDay();
	static Global<Signal<>> dayBegan;

	/// Empties a machine. Its goods are in the bag when `then` gets them to be shown.
	static void ReceiveResource(int machineID, std::function<void(const Records<PropInfo> &)> then);
	/// The next level; what it costs is taken from the bag then.
	static void UpgradeResourceMachine(int machineID, std::function<void()> then);
	/// Fills a machine that was paid for. It is asked again until the service has agreed.
	static void ResourceMachineAccelerated(int machineID, std::function<void()> then);

	/// Tells the rank lists at once of a collection that has grown, or the week may end before the day's report.
	static void TellScores();
	/// Sends the layout and the showrooms, for visitors.
	static void ReportData();
	static void ReportMuseumShowroomInfo();
	/// Frees the museum from this game, which cannot open it afterwards.
	static void UnbindMuseumFileID(std::function<void()> then);
};

/// The gifts for coming back. Part of Museum.
class MuseumSignIn {
public:
	/// Whether there is another one, today or later.
	static bool ShowSignInIcon();
	/// Whether none was taken today, and whether there is one that waits.
	static bool IsSignInDue();
	static bool IsShowRedPoint();
	/// Takes today's; empty when there is none.
	static std::vector<PropInfo> SignIn();
};

}
