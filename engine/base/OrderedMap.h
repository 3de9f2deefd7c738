#pragma once

#include <functional>
#include <unordered_map>
#include <utility>
#include <vector>

/// A dictionary that is walked in the order in which its keys were added. Looking up is quick from a
/// few dozen entries on; erasing keeps the order and costs a pass over the entries.
template<class Key, class Value>
class OrderedMap {
public:
	using Entry = std::pair<const Key, Value>;
	using Entries = std::vector<std::pair<Key, Value>>;

	auto begin() { return entries.begin(); }
	auto end() { return entries.end(); }
	auto begin() const { return entries.begin(); }
	auto end() const { return entries.end(); }
	size_t size() const { return entries.size(); }
	bool empty() const { return entries.empty(); }

	Value *Find(const Key &key) {
		size_t at = IndexOf(key);
		return at == None ? nullptr : &entries[at].second;
	}
	const Value *Find(const Key &key) const { return const_cast<OrderedMap *>(this)->Find(key); }
	bool Contains(const Key &key) const { return IndexOf(key) != None; }

	/// The value under the key, added when it is not there yet.
	Value &operator[](const Key &key) {
		size_t at = IndexOf(key);
		if (at == None) {
			at = entries.size();
			entries.emplace_back(key, Value());
			if (!index.empty()) index.emplace(key, at);
		}
		return entries[at].second;
	}
	/// Adds a new key; false, and nothing changed, when it is there already.
	bool Add(const Key &key, Value value) {
		if (Contains(key)) return false;
		(*this)[key] = std::move(value);
		return true;
	}
	bool Erase(const Key &key) {
		size_t at = IndexOf(key);
		if (at == None) return false;
		entries.erase(entries.begin() + at);
		index.clear();
		return true;
	}
	void Clear() {
		entries.clear();
		index.clear();
	}

private:
	static constexpr size_t None = ~size_t(0), IndexedFrom = 32;

	size_t IndexOf(const Key &key) const {
		if (entries.size() < IndexedFrom) {
			for (size_t i = 0; i < entries.size(); i++)
				if (entries[i].first == key) return i;
			return None;
		}
		if (index.empty())
			for (size_t i = 0; i < entries.size(); i++) index.emplace(entries[i].first, i);
		auto found = index.find(key);
		return found == index.end() ? None : found->second;
	}

	Entries entries;
	mutable std::unordered_map<Key, size_t> index;
};
