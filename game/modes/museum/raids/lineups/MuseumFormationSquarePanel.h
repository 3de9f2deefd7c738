#pragma once

#include "game/fight/lineups/SquareBase.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

namespace Museum {

/// Changes one of the museum's line-ups. Those who stand in another one of the same kind are not on offer. Whoever has
/// to rest can be placed all the same, but the line-up cannot attack until then.
class MuseumFormationSquarePanel : public Dialog<MuseumFormationSquarePanel, SquareBase> {
public:
	void Init(PetProjectionType museumPetProjectionType, int formationIndex, std::function<void()> closeCallback);
	void Created() override;
	void OnClickFightBtn() override;
	void OnClose() override;

protected:
	void LoadHero() override;
	bool IsListed(const Pet &pet) const override;
	bool MayPlace(const Member &member) const override;
	int WhyNobodyElse() const override;
	bool MayStart() const override;
	void MarkItem(NodeRef item, const Member &member) override;
	void ArrangeUnits(const std::vector<Member> &pets) override;
	int RulesText() const override { return 3459; }

private:
	bool IsResting(const Member &member) const;

	int formationIndex = 1;
	std::function<void()> closeCallback;
};

}
