#pragma once

#include "game/modes/museum/raids/records/MuseumTeam.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Who looks for somebody to raid with. The player joins one of them, or invites others himself; afterwards his team is
/// here.
class MuseumTeamPanel : public Dialog<MuseumTeamPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	using TeamRequest = MuseumTeamRequestInfo::TeamRequest;

	void InitList();
	void UpdateUI() { updateTimer = 1; }
	void UpdateButton();
	void OnClickSort();
	/// The text that refuses to invite or join somebody; 0 when he can.
	static int WhyNoTeam();
	void OnClickLaunchRequest();
	void OnClickLaunchRequestTrue();
	void OnClickMyRequest();
	void OnClickCancelTeamRequest();
	void OnClickAccept(const TeamRequest &request);
	void OnClickAcceptTrue();
	void OnClickMyTeam();
	void OnClickQuitTeam();
	void OnClickTeammateFormation();
	void OnClickHelp();
	/// Runs once the service has agreed; the screen may have gone.
	std::function<void()> Updated();

	int currentTeamRequest = 0, currentPercent = 0; ///< who has invited, and what he keeps
	enum { Unsorted, StrongestFirst, WeakestFirst } sortType = Unsorted;
	int teamRequestVersion = -1;
	float updateTimer = 1;
};

}
