#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"

/// `seed 7`: chance begins anew, so that the next draw does not depend on how many came before it.
static std::optional<std::string> Seed(PlayHand &, std::string_view number) {
	auto seed = ReadInt(number);
	if (!seed) return "seed takes a whole number";
	Random::Seed(uint64_t(*seed));
	return {};
}

static const bool seedTaught = PlayHand::Teach("seed", Seed);
