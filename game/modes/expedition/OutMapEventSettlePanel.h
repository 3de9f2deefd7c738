#pragma once

#include "game/fight/replay/SettlePanel.h"
#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

class BagShelf;
class MainTaskInfo;
namespace CSV {
class survive_instance_event;
}

namespace NewMap_2 {

/// What an event, a fight or a piece of work on an expedition has brought, beside the bag: the player takes what he can
/// carry. Nothing that he would miss stays behind unasked. After a defeat it shows where he could grow stronger.
class OutMapEventSettlePanel : public Dialog<OutMapEventSettlePanel, SettlePanel> {
public:
	/// Runs when the player is done, with the result: 1 for a win.
	using Callback = std::function<void(int result)>;

	/// A row of survive_instance_event that was won (1) or lost (2).
	void Init(int EventID, int ResultID, Callback callback);
	void Init(int dropID, Callback callback); ///< a row of drop_def
	void Init(const std::string &title, const Records<PropInfo> &propInfos, Callback callback);
	void Init(const MainTaskInfo &task, Callback callback);
	/// Opens it again for what lay there when the game ended.
	static void GoOn();

	void Created() override;
	void OnClose() override { Finish(); }

private:
	void InitWin(const std::string &title);
	void ShowSpoils();
	void TakeHome(const Records<PropInfo> &items);
	static void Roll(int dropID, Records<PropInfo> &into);
	void Lay(Records<PropInfo> items);
	void SendHome(const PropInfo &item);
	void UpdatePanel();

	void Move(const std::shared_ptr<PropInfo> &item, int count, bool intoBag);
	void AskHowMany(const std::shared_ptr<PropInfo> &item, bool intoBag);
	void OnClickTrueBtn();
	void TakeWhatFits();
	void LeaveRest();
	void TellTasks() const;
	void Finish();

	const CSV::survive_instance_event *survive_Instance_Event = nullptr;
	int FightResultID = 1;
	bool wasFight = false, hasSentHome = false;
	Callback endCallback;
	Records<PropInfo> offered; ///< what lay there at first
	Ref<BagShelf> drops, bag;
};

} // namespace NewMap_2
