#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <memory>

struct MonsterInfo;
struct RaceModelInfo;

/// Asks how many of a team are to be felled, dug or fought, one after the other. It begins at all of them; of
/// what grows again it proposes to leave one, and says why.
class AutomaticBattlePanel : public Dialog<AutomaticBattlePanel>, public GuideTarget {
public:
	using AutomaticBattleDelegate = std::function<void(int count)>;

	/// Without a callback the work begins, in the OtherEventPanel.
	void Init(int EventID, const RaceModelInfo &info, std::shared_ptr<MonsterInfo> m,
	          AutomaticBattleDelegate callback = nullptr);
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("True")); }

	void Created() override;
	void Frame() override;

private:
	void ShowTeam(int count);
	/// Of the team as it is now; 0 when it belongs to no herd.
	int CountInHerd() const;
	void OnClickTrue();
	void OnClickCancel();

	int ThisEventID = 0, inHerd = 0;
	std::shared_ptr<MonsterInfo> monster;
	AutomaticBattleDelegate AutomaticBattleCallback;
};
