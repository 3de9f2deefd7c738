#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

#include <vector>

namespace Entry {
struct ArcaneWeapon;
}

/// Lists what the player has just received. One dialog may take several rewards that come in a row:
///
///     if (auto panel = Open<ShowRewardPanel>())
///         panel->Init(rewards);
class ShowRewardPanel : public Dialog<ShowRewardPanel> {
public:
	using Drops = std::vector<std::string>; ///< see DropModule::ReadDrop
	using Action = std::function<void()>;

	/// The flags tell which screen follows when the dialog is closed.
	void Init(const Drops &DropInfoList, bool MonsterCrypt, bool MonsterResource, bool ResourceMap);
	void Init(const Records<PropInfo> &DropInfoList);
	void Init(const std::vector<std::shared_ptr<Entry::ArcaneWeapon>> &DropInfoList);
	/// The only one that also gives the player what it lists. Style 1 is the golden look of a recharge.
	void Init(std::string Title, const Drops &DropInfoList, int style, Action action);
	/// Adds up equal items, also those that the dialog shows already.
	void Init(std::string Title, const Records<PropInfo> &propList, int style, std::string HintString, Action action);
	/// Lets it grow and fly in from a place of the scene.
	void AppearanceEffect(Vec3 StartPosition, float NeedTime);

	void Created() override;

private:
	void Begin(std::string title);
	void Then(Action action);
	void SetStyle(int style);
	void TellWhere(int type);
	NodeRef AddRow(int type, int id, int num);
	void AddMerged(const PropInfo &prop);
	static void SetCount(const NodeRef &row, int type, int id, int num);
	void OnClickMaterial(const NodeRef &row);
	void OnClose();

	NodeRef ItemTrans, ContentTrans;
	Action callback;
	bool IsMonsterCrypt = false, IsMonsterResource = false, IsResourceMap = false;
	struct Merged {
		PropInfo prop;
		NodeRef row;
	};
	std::vector<Merged> propInfos;
};
