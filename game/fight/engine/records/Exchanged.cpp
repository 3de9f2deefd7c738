/*
 * Converts the floats and flags of the fight document, passing numbers through a double and taking
 * flags as words in any case.
 */
#include "game/fight/engine/records/Exchanged.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"

#include <cmath>
#include <limits>

void SavedAs<Exchanged<float>>::Write(const Exchanged<float> &value, JsonWriter &to) { to.Value(double(value.value)); }

void SavedAs<Exchanged<float>>::Read(Exchanged<float> &value, const Json &from) {
	double number = 0;
	SavedAs<double>::Read(number, from);
	// Casting a double beyond the range of float is undefined, so a number like 1e39 is refused
	// first.
	if (std::abs(number) > std::numeric_limits<float>::max()) throw SaveError(": the number is too large");
	value = float(number);
}

void SavedAs<Exchanged<bool>>::Write(const Exchanged<bool> &value, JsonWriter &to) { to.Value(value.value); }

void SavedAs<Exchanged<bool>>::Read(Exchanged<bool> &value, const Json &from) {
	std::string word = ToLower(std::string(Trim(from.Text())));
	if (word == "true" || word == "false")
		value = word == "true";
	else
		SavedAs<bool>::Read(value.value, from);
}
