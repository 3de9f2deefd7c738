#pragma once

#include "game/save/Saved.h"

/// A float or flag in the spelling of the fight document, which other games read: the float is written with all the
/// digits of a double, and the flag may arrive as a text. Otherwise it is used like the plain value.
template<class T> struct Exchanged {
	T value{};

	Exchanged() = default;
	Exchanged(T value) : value(value) {}
	operator T() const { return value; }
};

template<> struct SavedAs<Exchanged<float>> {
	static void Write(const Exchanged<float> &value, JsonWriter &to);
	static void Read(Exchanged<float> &value, const Json &from);
	static bool Empty(const Exchanged<float> &value) { return value == 0; }
};

template<> struct SavedAs<Exchanged<bool>> {
	static void Write(const Exchanged<bool> &value, JsonWriter &to);
	static void Read(Exchanged<bool> &value, const Json &from);
	static bool Empty(const Exchanged<bool> &value) { return !value; }
};
