#pragma once

#include "game/app/text/DescFormat.h"
#include "game/items/costs/UnlockTerms.h"
#include "game/ui/dialogs/Dialog.h"

/// Unlocks something for materials and other conditions, as tables give them. The caller records what was unlocked:
///
///     if (auto panel = Open<CommonUnLockPanel>())
///         panel->Init(*CSV::instance_slot_def::Get(id), id, [](int id) { … });
class CommonUnLockPanel : public Dialog<CommonUnLockPanel> {
public:
	using Callback = std::function<void(int id)>;

	/// For a single condition.
	void Init(int id, int Type, float para1, float para2, float para3, std::string desc, Callback callBack);
	/// From a row of any table with the columns of unlock conditions.
	template<class Row> void Init(const Row &tab, int id, Callback callBack) {
		Fill(UnlockTerms(tab), id, DescFormat::GetDesc(tab.unlock_desc()), std::move(callBack));
	}

	void Created() override;

private:
	void Fill(UnlockTerms terms, int id, std::string desc, Callback callBack);
	void OnClickTrue();
	void OnClose() { LoadPanel::ClosePanel(node); }

	int ClickID = 0;
	Callback UnLockCallBack;
	UnlockTerms terms;
};
