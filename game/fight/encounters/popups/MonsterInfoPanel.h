#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct MonsterInfo;

/// All that is known of a monster or a boss: its looks, its skills and its attributes as they are now.
class MonsterInfoPanel : public Dialog<MonsterInfoPanel> {
public:
	/// A monster without a row closes the sheet.
	void Init(std::shared_ptr<MonsterInfo> M);
	float GetMonsterAttribNum(int AttribID) const;
	/// With its name in front.
	std::string GetMonsterAttribNumDesc(int AttribID) const;

	void Created() override;

private:
	void ShowAttributes();

	std::shared_ptr<MonsterInfo> MInfo;
};
