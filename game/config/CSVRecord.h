#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <iterator>
#include <string_view>
#include <type_traits>
#include <vector>

namespace CSV {

/// A list column, seen where it stands in the loaded table. Elements are copied out. One beyond the end reads as
/// 0 or "" and is reported once.
template<class T> class List {
public:
	class iterator {
	public:
		using value_type = T;
		using difference_type = std::ptrdiff_t;
		using iterator_concept = std::forward_iterator_tag;
		using iterator_category = std::input_iterator_tag;
		using reference = T;
		using pointer = void;

		iterator() = default;
		iterator(const char *at, int left) : at(at), left(left) {}
		T operator*() const { return Read(at); }
		iterator &operator++() {
			at = Next(at);
			left--;
			return *this;
		}
		iterator operator++(int) {
			iterator before = *this;
			++*this;
			return before;
		}
		bool operator==(const iterator &other) const { return left == other.left; }

	private:
		const char *at = nullptr;
		int left = 0;
	};

	/// `place` is where the number of elements stands; they follow it.
	explicit List(const char *place) : place(place) {}

	int size() const { return Number<int>(place); }
	bool empty() const { return size() == 0; }
	T operator[](int index) const;
	iterator begin() const { return {place + sizeof(int), size()}; }
	iterator end() const { return {nullptr, 0}; }
	/// A copy, for whoever wants to change it.
	operator std::vector<T>() const { return {begin(), end()}; }

private:
	template<class N> static N Number(const char *at) {
		N number;
		std::memcpy(&number, at, sizeof number);
		return number;
	}
	static T Read(const char *at) {
		if constexpr (std::is_arithmetic_v<T>)
			return Number<T>(at);
		else
			return {at + sizeof(int), size_t(Number<int>(at))};
	}
	static const char *Next(const char *at) {
		if constexpr (std::is_arithmetic_v<T>)
			return at + sizeof(T);
		else
			return at + sizeof(int) + Number<int>(at);
	}

	const char *place;
};

using Ints = List<int>;
using Floats = List<float>;
using Texts = List<std::string_view>;

/// Says which row's list has no such element.
void ReportMissingElement(const char *place, int index);

template<class T> T List<T>::operator[](int index) const {
	if (index < 0 || index >= size()) {
		ReportMissingElement(place, index);
		return T();
	}
	if constexpr (std::is_arithmetic_v<T>) {
		return Read(place + sizeof(int) + size_t(index) * sizeof(T));
	} else {
		const char *at = place + sizeof(int);
		while (index--) at = Next(at);
		return Read(at);
	}
}

/// A row's member for a text or list: how far from here it stands, since row and file lie in one block.
template<class T> class Place {
public:
	operator T() const {
		const char *at = reinterpret_cast<const char *>(this) + distance;
		if constexpr (std::is_same_v<T, std::string_view>) {
			int length;
			std::memcpy(&length, at, sizeof length);
			return {at + sizeof length, size_t(length)};
		} else {
			return T(at);
		}
	}

private:
	int32_t distance;
};

/// A row of any table. Rows are made by loading a table, never change, and stay where they are for the whole run.
class CSVRecord {
public:
	CSVRecord(const CSVRecord &) = delete;
	CSVRecord &operator=(const CSVRecord &) = delete;

	int id() const { return id_; }

protected:
	CSVRecord() = default;

private:
	int id_;
};

} // namespace CSV
