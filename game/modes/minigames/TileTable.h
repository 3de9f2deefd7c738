#pragma once

#include "game/modes/minigames/CardShow.h"
#include "game/modes/minigames/ThreeConsumerBase.h"

namespace ThreeConsumerGames {

/// The table of a triple-tile game that is played alone: the board, the rack, the cards beside it, and the tools with
/// the offers for more of them. Its screen says which taps count, and when a game is over. It belongs to the screen's
/// own node: <TileTable/>.
class TileTable : public Panel {
public:
	/// Whether a tap on a card or a tool does nothing. The player has been told why.
	std::function<bool()> refusesCard = [] { return false; }, refusesTool = [] { return false; };
	/// Faces have been dealt, and are about to be shown.
	std::function<void()> dealt = [] {};
	/// A card was taken, or a tool was used.
	std::function<void()> moved = [] {};
	/// Where the save keeps that more room was paid for. As long as that is true, each board has it.
	std::function<bool &()> paidRoom;

	/// Lays out that level.
	void Deal(int level);
	ThreeConsumerBase &Game() { return *game; }
	/// Shows the tools and how often each can be used.
	void InitFunctionBtn();
	/// Does what a tool does, whether or not there is one.
	void UseFunction(int FunctionID);

	void Created() override;

private:
	void ClearAdData();
	void Capacity();
	void InitCardPile();
	void InitSlot();
	void InitMoveOutCard();
	void OnClickCardItem(const Card &card);
	void ExpungedCallback(int face);
	void OnClickFunction(int FunctionID);
	void OfferTool(int FunctionID);
	std::vector<int> Tools() const;

	CardViews views;
	std::unique_ptr<ThreeConsumerBase> game;
	int level = 0;
};

} // namespace ThreeConsumerGames
