#pragma once

#include "game/modes/museum/raids/lineups/MuseumFormations.h"
#include "game/modes/museum/raids/records/MuseumCombatProcess.h"
#include "game/ui/dialogs/Dialog.h"

#include <array>

namespace Museum {

class MuseumViewData;

/// Who fights whom: the player drags one of his line-ups onto each that guards the other museum, and one of his
/// partner's beside it when they raid together. Then the raid can begin.
class MuseumLaunchAttackPanel : public Dialog<MuseumLaunchAttackPanel> {
public:
	using AttackType = MuseumCombatProcess::AttackType;

	/// Closes at once without guards to fight. A teammate of the owner may guard it too.
	void Init(std::shared_ptr<MuseumViewData> museumViewData, AttackType attackType, bool isTeam, const Json &guards,
	          const Json &teammateGuards = {});
	void Created() override;
	void Frame() override;
	void OnClickStart(AttackType kind);

private:
	/// A line-up that can be dragged: one of the player's or of his partner's, in the list below or against a guard.
	struct Tag {
		bool isPlaced, isPartners;
		int index;
	};
	using Combat = MuseumCombatProcess::Combat;

	NodeRef CardOf(const Tag &tag) const;
	std::string NameOf(const Tag &tag) const;
	void BindCard(const Tag &tag);
	void Drop(const Tag &tag, Vec3 finger);
	/// Who would go against a guard with that line-up.
	Combat Manned(const Tag &tag) const;
	static void Swap(Combat &one, Combat &other, bool partners);

	void InitUILayout();
	void ShowGuards();
	void ShowTimes();
	void UpdateSelfFormation();
	void UpdateAvailability();

	void OnClickFormation();
	void Preview(int title, const Json &formation);
	void OfferRestore();
	void OnClickHelp();
	/// The text that says why nothing more of that kind is possible today, or 0.
	int WhyNoMore(AttackType kind) const;
	void Begin(const Json &data);
	void EndWith(int reason);

	std::shared_ptr<MuseumViewData> museumViewData;
	std::shared_ptr<MuseumCombatProcess> museumCombatProcess = std::make_shared<MuseumCombatProcess>();
	Json guards, teammateGuards;
	std::array<Formation, MuseumFormations::Formations> own;
	double lookAgain = 0; ///< for whoever has rested, in real seconds
};

}
