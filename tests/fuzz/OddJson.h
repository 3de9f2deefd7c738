/*
 * Makes repeatable damage to JSON documents for the fuzz tests. Input gives a stream of numbers
 * seeded by a hash of the bytes, so changing one byte changes all later choices. Edited uses that
 * stream to walk down a document and puts a value from Odd where it stops. The callers share one
 * Input between all draws, so their order is part of what an input means.
 */
#pragma once

#include "engine/base/Json.h"

#include <random>

/// As many bytes as anybody wants, the same for the same input.
class Input {
public:
	explicit Input(std::string_view seed) : numbers(uint32_t(std::hash<std::string_view>()(seed))) {}
	uint8_t Next() { return uint8_t(numbers() >> 8); }

private:
	std::minstd_rand numbers;
};

inline Json Odd(Input &input) {
	static const Json values[] = {{},
	                              true,
	                              0,
	                              -1,
	                              2147483647,
	                              int64_t(1) << 60,
	                              0.5,
	                              1e300,
	                              "",
	                              "7",
	                              "2_7_1",
	                              "-99999999999",
	                              std::string(300, '9'),
	                              Json::Array(),
	                              Json::Object(),
	                              Json().Add(Json()),
	                              Json().Set("0", Json()),
	                              Json().Set("", 1).Set("-1", Json::Array()),
	                              Json().Add(1).Add("x").Add(Json::Object())};
	return values[input.Next() % std::size(values)];
}

/// Puts something odd in the place of a value somewhere in a document.
inline Json Edited(const Json &from, Input &input) {
	// One choice more than there are children: with three, 0 to 2 go into a child and 3 replaces
	// this value as a whole. A value without children is replaced at once.
	size_t size = from.Size(), at = size > 0 ? input.Next() % (size + 1) : 0;
	if (at == size) return Odd(input);
	Json edited = from.IsObject() ? Json::Object() : Json::Array();
	for (size_t i = 0; i < size; i++) {
		const Json &value = from.IsObject() ? from.Members()[i].second : from.Elements()[i];
		// Only the chosen child is edited and the others are copied, so one call changes one
		// place.
		Json next = i == at ? Edited(value, input) : value;
		if (from.IsObject())
			edited.Set(from.Members()[i].first, std::move(next));
		else
			edited.Add(std::move(next));
	}
	return edited;
}
