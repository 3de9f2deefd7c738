#pragma once

#include "engine/base/Json.h"
#include "game/modes/ranks/Ranking.h"
#include "game/ui/dialogs/Dialog.h"

/// Another player of the arena: who he is, and the line-up that he has left. One can practise against it.
class OpponentDataPanel : public Dialog<OpponentDataPanel> {
public:
	/// His place, his line-up as the service has sent it, and his entry in a rank list.
	void Init(int RankIndex, const Json &SquareData, const Json &OpponentData);
	void Created() override;

	/// Lets a row of a ranking open this for its player. His line-up is fetched once for each game.
	static void OpenFrom(NodeRef item, const RankRow &row);

private:
	void OnClickFightButton();

	Json squareData;
};
