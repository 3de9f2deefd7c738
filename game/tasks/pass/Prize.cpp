/*
 * Turns the parallel lists of a table row into prizes, leaving out places whose type is not
 * positive.
 */
#include "game/tasks/pass/Prize.h"

std::vector<Prize> Prize::Of(CSV::Ints types, CSV::Ints ids, std::optional<CSV::Ints> counts,
                             std::optional<CSV::Ints> lights) {
	std::vector<Prize> prizes;
	// The other lists must reach as far as the types, since they share one index.
	for (int i = 0; i < types.size(); i++)
		if (types[i] > 0) prizes.push_back({types[i], ids[i], counts ? (*counts)[i] : 1, lights && (*lights)[i] == 1});
	return prizes;
}
