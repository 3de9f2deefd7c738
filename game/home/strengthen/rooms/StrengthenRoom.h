#pragma once

#include "engine/ui/Panel.h"
#include "game/home/strengthen/Strengthening.h"

/// Base of the four strengthen rooms. It has their right side (<strengthen>): what something gives now and after its
/// next step, what that step takes, and the buttons that take it, for materials or with diamonds for those that are
/// missing.
class StrengthenRoom : public Panel {
public:
	void Created() override;

protected:
	struct Manner {
		int title, firstHint;      ///< texts; three hints follow each other
		const char *diamondReason; ///< what the game service is told; null where diamonds do not help
	};
	virtual Manner Ways() const = 0;
	/// What is being strengthened; nothing when there is none to choose.
	virtual std::optional<Strengthening> Subject() const = 0;
	/// Shows the whole room anew, after a step.
	virtual void Redraw() = 0;
	virtual void OnClickRetBtn();

	void InitRight();
	/// "Attack+12", and for the chances of pets "Critical hit+1.5%".
	static std::string BonusLine(const Strengthening &subject, int entry, float bonus);

private:
	void ShowSides(const Strengthening &subject);
	void ShowMaterials(const Strengthening &subject);
	void OnClickUpliftedBtn();
	void OnClickDiamond();
	void PayDiamonds(int price, int kind, int ID);
};
