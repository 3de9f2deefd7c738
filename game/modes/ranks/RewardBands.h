#pragma once

#include "engine/ui/Panel.h"
#include "game/items/PropInfo.h"

#include <span>

/// Base of the screens that tell what the places of a ranking pay: a line for each band of places, by which the service
/// decides too. Layouts fill it with <rewardbands>.
class RewardBands : public Panel {
public:
	using Bands = std::span<const char *const>;
	static const Bands Usual;
	/// Counted from 0.
	static std::string PlacesOf(Bands bands, int band) { return band < int(bands.size()) ? bands[band] : ""; }

	void Created() override;

protected:
	void Clear();
	void Add(const std::string &places, const Records<PropInfo> &rewards);
};
