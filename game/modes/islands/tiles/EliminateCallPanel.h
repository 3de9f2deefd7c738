#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class island_triple_pet_def;
}

namespace IslandsPlunder {

/// Companions for the tile challenge apply here: the player turns one of the day's three cards, and may call that one
/// for gold, or ask for other cards.
class EliminateCallPanel : public Dialog<EliminateCallPanel>, public GuideTarget {
public:
	void Created() override;
	void Frame() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	static constexpr int None = -1;

	void InitCallList();
	void InitCard(int index);
	void ShowFace(int index, bool isOpen);
	NodeRef Card(int index) const { return At("Content/Cards")->At(AsText(index)); }
	void OnClickCard(int index);
	void Turn(int index);
	void OnClickBuy();
	void BuyPet();
	void OnClickReset();
	void Reset();
	void OnClickHelp();
	/// Asks whether so much gold may go.
	using Handler = void (EliminateCallPanel::*)();
	void Ask(const std::string &what, Handler confirmed);

	int ClickIndex = None; ///< the card that was turned
};

} // namespace IslandsPlunder
