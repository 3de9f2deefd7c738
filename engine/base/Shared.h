#pragma once

#include <memory>
#include <utility>

/// A value that copies of its owner share: what is changed through one copy shows in the others. Never empty.
template <class T> class Shared {
public:
	Shared() : value(std::make_shared<T>()) {}
	Shared(T begin) : value(std::make_shared<T>(std::move(begin))) {}

	T *operator->() const { return value.get(); }
	T &operator*() const { return *value; }
	template <class Key> decltype(auto) operator[](Key &&key) const { return (*value)[std::forward<Key>(key)]; }
	auto begin() const { return value->begin(); }
	auto end() const { return value->end(); }

	/// Leaves the others and goes on with a copy of what they share.
	void Detach() { value = std::make_shared<T>(*value); }

private:
	std::shared_ptr<T> value;
};
