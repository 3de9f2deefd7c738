#pragma once

#include "game/items/costs/Costs.h"
#include "game/ui/dialogs/Dialog.h"

#include <vector>

/// Unlocks something for materials and other conditions, as tables give them. The caller records what was unlocked:
///
///     if (auto panel = Open<CommonUnLockPanel>())
///         panel->Init(*CSV::instance_slot_def::Get(id), id, [](int id) { … });
class CommonUnLockPanel : public Dialog<CommonUnLockPanel> {
public:
	using Callback = std::function<void(int id)>;

	void Init(int id, int Type, float para1, float para2, float para3, std::string desc, Callback callBack);
	/// From a row of any table with the columns of unlock conditions.
	template<class Row> void Init(const Row &tab, int id, Callback callBack) {
		conditions.clear();
		for (int i = 0; i < tab.unlock_type().size(); i++)
			AddCondition(tab.unlock_type()[i], tab.unlock_para1()[i], tab.unlock_para2()[i], tab.unlock_para3()[i]);
		unLockIsAll = tab.unlock_type_is_all() == 1;
		Fill(id, std::string(tab.unlock_desc()), std::move(callBack));
	}

	void Created() override;

private:
	/// A material is an item's type, its id and how many of it are taken.
	struct Condition {
		int type, para1, para2, para3;
		bool IsMaterial() const { return type == 5; }
		bool Holds() const;
	};
	void AddCondition(int type, float para1, float para2, float para3);
	void Fill(int id, std::string desc, Callback callBack);
	Costs Materials() const;
	bool IsCanUnLock() const;
	void DeleteMaterial() const;
	void OnClickTrue();
	void OnClose() { LoadPanel::ClosePanel(node); }

	int ClickID = 0;
	Callback UnLockCallBack;
	std::vector<Condition> conditions;
	bool unLockIsAll = false; ///< else one of them is enough
};
