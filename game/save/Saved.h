#pragma once

#include "engine/base/Members.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Shared.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class Json;
class JsonWriter;

/// Inside a record: its members in the order in which they are written. Reading and writing both come from this
/// line. A member that is not here lives in memory only. Marks stand in brackets: `(HomePet, NotWritten)`.
#define SAVED(...) SAVED_FORM(SavedMembers, __VA_ARGS__)
/// A second list under a name of its own, for records that are written in several forms.
#define SAVED_FORM(Form, ...)                                                                                          \
	template<int Late = 0> const SavedList &Form() const {                                                             \
		using namespace SavedMarks;                                                                                    \
		const auto *self = SavedParts::Self<Late>(this);                                                               \
		static const SavedList list{MEMBER_EACH(SAVED_MEMBER, __VA_ARGS__)};                                           \
		return list;                                                                                                   \
	}

/// A file holds something that does not fit its record; the text says what and where.
struct SaveError : std::runtime_error {
	using runtime_error::runtime_error;
};

struct SavedMark {
	bool written = true, emptyIsNull = false, unlessEmpty = false;
	const char *key = nullptr;
};

namespace SavedMarks {
inline constexpr SavedMark NotWritten{.written = false};          ///< read from older files, and never written
inline constexpr SavedMark EmptyIsNull{.emptyIsNull = true};      ///< an empty text is written as null
inline constexpr SavedMark UnlessEmpty{.unlessEmpty = true};      ///< left out while it is 0, false or empty
constexpr SavedMark Key(const char *key) { return {.key = key}; } ///< stands in the file under this name
} // namespace SavedMarks

/// How values of one type are written, read, and given parts of their own after a copy.
struct SavedType {
	void (*write)(const void *value, JsonWriter &to);
	void (*read)(void *value, const Json &from);
	void (*detach)(void *value);
	bool (*empty)(const void *value); ///< 0, false or without content
	bool unlessEmpty;                 ///< always left out while it is
};

/// Specialised below for everything that a record can hold.
template<class T> struct SavedAs;
template<class T> const SavedType &TypeToSave() {
	static constexpr SavedType type{
	    [](const void *value, JsonWriter &to) { SavedAs<T>::Write(*static_cast<const T *>(value), to); },
	    [](void *value, const Json &from) { SavedAs<T>::Read(*static_cast<T *>(value), from); },
	    [](void *value) {
		    if constexpr (requires(T & t) { SavedAs<T>::Detach(t); }) SavedAs<T>::Detach(*static_cast<T *>(value));
	    },
	    [](const void *value) { return SavedAs<T>::Empty(*static_cast<const T *>(value)); }, std::is_same_v<T, Json>};
	return type;
}

/// One member of a record: its name in the file, its place in the record, its type.
struct SavedMember {
	SavedMember(const void *record, const void *member, const char *name, const SavedType &type,
	            std::initializer_list<SavedMark> marks = {});

	std::string_view name;
	std::string spelled; ///< the name as it is written
	uint32_t place;
	bool written = true, emptyIsNull = false, unlessEmpty;
	const SavedType *type;
};

/// The members of a record, as its SAVED line names them.
class SavedList {
public:
	SavedList(std::initializer_list<SavedMember> members) : members(members) {}

	/// The members as "name": value, without the braces around them.
	void Write(const void *record, JsonWriter &to) const;
	/// Fills the members that the object names; others stay as they are, unknown names are passed over.
	void Read(void *record, const Json &from) const;
	void Detach(void *record) const;
	bool Empty(const void *record) const;
	/// The member of that name and type in a record; null when there is none.
	void *Find(void *record, std::string_view name, const SavedType &type) const;

private:
	std::vector<SavedMember> members;
};

template<class T>
concept SavedRecord = requires(const T &record) {
	record.SavedMembers();
};

/// Writes a record as an object. A record with a `Save(JsonWriter &) const` of its own writes its members itself.
template<SavedRecord T> void WriteSaved(const T &record, JsonWriter &to) { SavedAs<T>::Write(record, to); }
/// Fills a record from an object: absent names leave what it held. Throws a SaveError where a value does not fit.
template<SavedRecord T> void ReadSaved(T &record, const Json &from) {
	record.SavedMembers().Read(&record, from);
	if constexpr (requires { record.Loaded(); }) record.Loaded();
}
/// The record as JSON text.
template<SavedRecord T> std::string SavedText(const T &record);
/// A copy that shares no saved part with its origin, so that a worker can write it while the game goes on.
template<SavedRecord T> T DeepCopy(const T &record) {
	T copy = record;
	copy.SavedMembers().Detach(&copy);
	return copy;
}

// What follows is read by the compiler only: one entry for each kind of type.

#define SAVED_MEMBER(member) SAVED_PICK(SAVED_BRACKETS member, SAVED_MARKED, SAVED_PLAIN)(member)
#define SAVED_BRACKETS(...) ~, ~
#define SAVED_PICK(...) SAVED_THIRD(__VA_ARGS__, ~)
#define SAVED_THIRD(a, b, c, ...) c
#define SAVED_PLAIN(member) SavedMember(self, &self->member, #member, TypeToSave<decltype(self->member)>()),
#define SAVED_MARKED(member) SAVED_WITH_MARKS member
#define SAVED_WITH_MARKS(member, ...)                                                                                  \
	SavedMember(self, &self->member, #member, TypeToSave<decltype(self->member)>(), {__VA_ARGS__}),

namespace SavedParts {
/// Puts off the compiler's work on a list to the few files that use it.
template<int, class T> const T *Self(const T *record) { return record; }
void BeginObject(JsonWriter &to);
void EndObject(JsonWriter &to);
void Key(JsonWriter &to, const std::string &key);
void Key(JsonWriter &to, int key);
void WriteList(const void *first, size_t count, size_t size, const SavedType &type, JsonWriter &to);
void ReadElement(void *value, const SavedType &type, const Json &from, size_t index);
size_t CountElements(const Json &from); ///< of an array; null has none
size_t CountMembers(const Json &from);  ///< of an object; null has none
void ReadMember(const Json &from, size_t index, std::string &key);
void ReadMember(const Json &from, size_t index, int &key);
void ReadMemberValue(void *value, const SavedType &type, const Json &from, size_t index);
bool IsNull(const Json &from);
void WriteNull(JsonWriter &to);
std::string Text(const void *value, const SavedType &type);
} // namespace SavedParts

#define SAVED_SIMPLE(Type)                                                                                             \
	template<> struct SavedAs<Type> {                                                                                  \
		static void Write(const Type &value, JsonWriter &to);                                                          \
		static void Read(Type &value, const Json &from);                                                               \
		static bool Empty(const Type &value) { return value == Type(); }                                               \
	};
SAVED_SIMPLE(bool)
SAVED_SIMPLE(int32_t)
SAVED_SIMPLE(int64_t)
SAVED_SIMPLE(float)
SAVED_SIMPLE(double)
SAVED_SIMPLE(std::string)
SAVED_SIMPLE(std::vector<bool>)
#undef SAVED_SIMPLE

/// What nobody reads any more, or only the game service: kept as it is, and left out where there is none.
template<> struct SavedAs<Json> {
	static void Write(const Json &value, JsonWriter &to);
	static void Read(Json &value, const Json &from);
	static bool Empty(const Json &value);
};

template<class T>
requires std::is_enum_v<T>
struct SavedAs<T> {
	static void Write(const T &value, JsonWriter &to) { SavedAs<int32_t>::Write(int32_t(value), to); }
	static void Read(T &value, const Json &from) {
		int32_t number = 0;
		SavedAs<int32_t>::Read(number, from);
		value = T(number);
	}
	static bool Empty(const T &value) { return int32_t(value) == 0; }
};

template<SavedRecord T> struct SavedAs<T> {
	static void Write(const T &value, JsonWriter &to) {
		SavedParts::BeginObject(to);
		if constexpr (requires { value.Save(to); })
			value.Save(to);
		else
			value.SavedMembers().Write(&value, to);
		SavedParts::EndObject(to);
	}
	static void Read(T &value, const Json &from) {
		value = T();
		ReadSaved(value, from);
	}
	static void Detach(T &value) { value.SavedMembers().Detach(&value); }
	static bool Empty(const T &value) { return value.SavedMembers().Empty(&value); }
};

template<class T> struct SavedAs<std::vector<T>> {
	static void Write(const std::vector<T> &value, JsonWriter &to) {
		SavedParts::WriteList(value.data(), value.size(), sizeof(T), TypeToSave<T>(), to);
	}
	static void Read(std::vector<T> &value, const Json &from) {
		value.clear();
		value.resize(SavedParts::CountElements(from));
		for (size_t i = 0; i < value.size(); i++) SavedParts::ReadElement(&value[i], TypeToSave<T>(), from, i);
	}
	static bool Empty(const std::vector<T> &value) { return value.empty(); }
	static void Detach(std::vector<T> &value) {
		if constexpr (requires(T & t) { SavedAs<T>::Detach(t); })
			for (T &element : value) SavedAs<T>::Detach(element);
	}
};

/// Always of the same length: missing elements stay as they are, further ones are passed over.
template<class T, size_t Size> struct SavedAs<std::array<T, Size>> {
	static void Write(const std::array<T, Size> &value, JsonWriter &to) {
		SavedParts::WriteList(value.data(), Size, sizeof(T), TypeToSave<T>(), to);
	}
	static void Read(std::array<T, Size> &value, const Json &from) {
		size_t count = std::min(Size, SavedParts::CountElements(from));
		for (size_t i = 0; i < count; i++) SavedParts::ReadElement(&value[i], TypeToSave<T>(), from, i);
	}
	static bool Empty(const std::array<T, Size> &value) { return Size == 0; }
	static void Detach(std::array<T, Size> &value) {
		if constexpr (requires(T & t) { SavedAs<T>::Detach(t); })
			for (T &element : value) SavedAs<T>::Detach(element);
	}
};

template<class K, class T> struct SavedAs<OrderedMap<K, T>> {
	static void Write(const OrderedMap<K, T> &value, JsonWriter &to) {
		SavedParts::BeginObject(to);
		for (const auto &[key, entry] : value) {
			SavedParts::Key(to, key);
			SavedAs<T>::Write(entry, to);
		}
		SavedParts::EndObject(to);
	}
	static void Read(OrderedMap<K, T> &value, const Json &from) {
		value.Clear();
		size_t count = SavedParts::CountMembers(from);
		for (size_t i = 0; i < count; i++) {
			K key{};
			SavedParts::ReadMember(from, i, key);
			SavedParts::ReadMemberValue(&value[key], TypeToSave<T>(), from, i);
		}
	}
	static bool Empty(const OrderedMap<K, T> &value) { return value.empty(); }
	static void Detach(OrderedMap<K, T> &value) {
		if constexpr (requires(T & t) { SavedAs<T>::Detach(t); })
			for (auto &entry : value) SavedAs<T>::Detach(entry.second);
	}
};

/// A record that several places hold. What is read is never empty, even where a file says null.
template<class T> struct SavedAs<std::shared_ptr<T>> {
	static void Write(const std::shared_ptr<T> &value, JsonWriter &to) {
		if (value)
			SavedAs<T>::Write(*value, to);
		else
			SavedParts::WriteNull(to);
	}
	static void Read(std::shared_ptr<T> &value, const Json &from) {
		value = std::make_shared<T>();
		if (!SavedParts::IsNull(from)) SavedAs<T>::Read(*value, from);
	}
	static bool Empty(const std::shared_ptr<T> &value) { return !value || SavedAs<T>::Empty(*value); }
	static void Detach(std::shared_ptr<T> &value) {
		if (!value) return;
		value = std::make_shared<T>(*value);
		if constexpr (requires(T & t) { SavedAs<T>::Detach(t); }) SavedAs<T>::Detach(*value);
	}
};

template<class T> struct SavedAs<Shared<T>> {
	static void Write(const Shared<T> &value, JsonWriter &to) { SavedAs<T>::Write(*value, to); }
	static void Read(Shared<T> &value, const Json &from) {
		value = {};
		SavedAs<T>::Read(*value, from);
	}
	static bool Empty(const Shared<T> &value) { return SavedAs<T>::Empty(*value); }
	static void Detach(Shared<T> &value) {
		value.Detach();
		if constexpr (requires(T & t) { SavedAs<T>::Detach(t); }) SavedAs<T>::Detach(*value);
	}
};

template<SavedRecord T> std::string SavedText(const T &record) { return SavedParts::Text(&record, TypeToSave<T>()); }
