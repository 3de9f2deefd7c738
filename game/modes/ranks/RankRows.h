#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/ranks/Ranking.h"

#include <functional>

/// Shows the rows of a ranking, each with its player's picture. Layouts place it with <ranking>.
class RankRows : public Panel {
public:
	/// Is given each row that was drawn, called after its place.
	using Drawn = std::function<void(NodeRef item, const RankRow &row)>;

	/// The picture behind the first three, before their place.
	std::string ground = "RankInfoBG_";

	/// Without rows, it says that nobody is ranked yet.
	void Show(const std::vector<RankRow> &rows, const Drawn &drawn = {});
};
