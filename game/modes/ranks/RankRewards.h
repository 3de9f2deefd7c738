#pragma once

/// What matches that are over have paid. It waits at the game service until it is claimed.
namespace RankRewards {

/// Claims the first reward that waits in a list, behind the loading panel. RankRewardPanel then shows what came, and
/// when it is closed, the next one follows. Nothing happens without a game, which would have to take it.
void Claim(int list);

} // namespace RankRewards
