#pragma once

#include "game/modes/islands/IslandsPlunder.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// One island: who holds it, what it yields, and the ways to take it, to give it up or to wait for it.
class IslandsInfoPanel : public Dialog<IslandsInfoPanel> {
public:
	void Init(std::shared_ptr<Island> island);
	/// Checks whether the player may fight for it now, asks for the island as it is, and opens the line-up.
	static void OnClickOccupy(std::shared_ptr<Island> island, ChallengeType type);
	/// The tries and places that he has, as "Times" and "Times2" of any screen show them.
	static std::string TimesText();
	static std::string PlacesText();
	/// Who holds it, by his strength or his time.
	static std::string CombatText(const Island &island, int combat);
	/// The picture of an island.
	static const Sprite *PictureOf(const Island &island);

	void Created() override;
	void Frame() override;

private:
	static void Occupy(std::shared_ptr<Island> island, ChallengeType type, bool isTold);
	void Refresh();
	void ShowState();
	void ShowMark();
	void ShowYield();
	void OnClickTrue();
	void OnClickRetreat();
	void ConfirmEvacuate();
	void OnClickCandidate();
	/// Whether the main button would do what it says.
	bool CanBeTaken() const;
	/// Asks again once the stay is over.
	void UpdateIslandInfo();

	std::shared_ptr<Island> island;
	double toldAt = 0;     ///< when this was true
	double askAgainAt = 0; ///< not before, once the stay is over
};

} // namespace IslandsPlunder
