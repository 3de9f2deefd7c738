#include "engine/plays/PlayHand.h"
#include "game/shop/offers/NoviceBenefit.h"

/// `packs on`: the newcomers' packs come by themselves, as they do outside of plays.
static std::optional<std::string> Packs(PlayHand &, std::string_view state) {
	if (state != "on" && state != "off") return "packs on|off";
	NoviceBenefit::comeUnasked = state == "on";
	return {};
}

static const bool packsTaught = PlayHand::Teach("packs", Packs);
