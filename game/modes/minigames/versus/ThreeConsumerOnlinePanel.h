#pragma once

#include "game/modes/minigames/versus/ThreeConsumerOnline.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/ui/dialogs/Dialog.h"

namespace ThreeConsumerGames {

class MatchTable;

/// Triple tiles against another player: looks for one, goes back to a match that still runs, and plays it. Each tap is
/// a question to the server, whose pushes then change the table. Opened by its name only.
class ThreeConsumerOnlinePanel : public Dialog<ThreeConsumerOnlinePanel> {
public:
	enum class MatchState : int { Await, Matching, InGame };

	void Created() override;
	void FirstFrame() override;
	void Removed() override;

	MatchState GetState() const { return matchState; }
	const std::shared_ptr<ThreeConsumerOnline> &GetMatch() const { return threeConsumerOnline; }

private:
	using Callback = NetServices::Callback;
	using EventCode = NetServices::EventCode;

	/// The answer's handler, unless the screen has gone by then.
	Callback Then(void (ThreeConsumerOnlinePanel::*handler)(const Json &answer));
	/// There was no answer, which ends whatever was going on.
	bool IsLost(const Json &answer);
	void ShowMaintenance(int text);

	// Looking for a match
	void InitContinueGamePanel();
	void RunningMatchTold(const Json &answer);
	void OnClickMatchButton();
	void MatchAnswered(const Json &answer);
	Task AwaitStartGame();
	void StopMatching();
	void OnClickReintoGame();
	void OnClickQuitGame();
	void Enter(const Json &match);

	// Playing
	void SendEvent(EventCode code, const char *member, int value, Callback answered);
	void OnClickCardItem(const Card &card);
	void OnClickFunction(int FunctionID);

	// Pushes
	void InitEvent();
	void Operation(const Json &push);
	void OnShuffle(const Json &push);
	void OnPresence(const Json &push, bool isThere);

	void OnClose();

	MatchState matchState = MatchState::Await;
	Json matchData;    ///< of a match that begins
	Json currentMatch; ///< that still runs, and can be entered again
	std::shared_ptr<ThreeConsumerOnline> threeConsumerOnline;
	Ref<MatchTable> table;
	bool isInit = false;
	int search = 0; ///< counts them, so that a late answer does not end the next
};

} // namespace ThreeConsumerGames
