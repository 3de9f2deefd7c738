#pragma once

#include "engine/base/Json.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The arena: the player's line-up and standing, and the way to the next opponent. The game service keeps the standing
/// and the tries, so all of it is asked for anew each time.
class WildKingMainPanel : public Dialog<WildKingMainPanel>, public GuideTarget {
public:
	void OnClickFightBtn();
	/// Its tutorial is over.
	void GuideFinish() {}
	/// Asks the service how he stands by now.
	void AskForState();
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void BindButtons();
	void NoteGrowth();
	void ShowLineUp();
	void ShowStanding();
	void OfferPrivileges();
	void ShowTries();
	bool KnowsTries();
	void TakeState(const Json &answer);
	void Meet(const Json &answer);
	void IntoFight();
	Task CountCombat();
	Task OfferLuck();

	std::shared_ptr<NewFightData> newFightData;
	Json opponent; ///< the service's answer, until the fight begins
	bool isArranging = false;
	int power = 0; ///< as it is shown
};
