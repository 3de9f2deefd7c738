#pragma once

#include "game/app/NotYet.h"
#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

class MainTaskInfo;

namespace NewMap_2 {

/// What an event, a fight or a piece of work on an expedition has brought, beside the bag: the player takes what he can
/// carry. After a defeat it shows where he could grow stronger.
class OutMapEventSettlePanel : public Dialog<OutMapEventSettlePanel> {
public:
	using Callback = std::function<void(int result)>;

	/// A row of survive_instance_event that was won (1) or lost (2).
	void Init(int EventID, int ResultID, Callback callback) { NotYet(); }
	void Init(int dropID, Callback callback) { NotYet(); } ///< a row of drop_def
	void Init(const std::string &title, const Records<PropInfo> &propInfos, Callback callback) { NotYet(); }
	void Init(const MainTaskInfo &task, Callback callback) { NotYet(); }
};

} // namespace NewMap_2
