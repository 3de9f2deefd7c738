#pragma once

#include "game/save/Saved.h"

#include <memory>
#include <string_view>

/// A place in the save roots for the record of one mode. The roots know its key only; which class stands there is said
/// in the mode's folder, with an InSlot.
class SlotRecord {
public:
	explicit SlotRecord(const char *key) : key(key) {}

private:
	template<class T> friend class InSlot;
	friend struct SavedAs<SlotRecord>;

	struct Class {
		std::shared_ptr<void> (*make)();
		std::shared_ptr<void> (*copy)(const void *record);
		const SavedType &saved;
	};
	static void Name(const char *key, const Class &type);
	/// The place with that key in the present game; looked up once.
	static SlotRecord &Find(const char *key);
	const Class &Type() const;
	void *Record() const;

	const char *key;
	mutable std::shared_ptr<void> record; ///< made when it is first asked for
};

/// The record that a mode keeps in the save slot. It begins anew with each game, and with one that was saved before
/// the mode existed:
///
///     class LavaRelicManager : public InSlot<LavaRelicManager> { … SAVED(IsCalledBoss, FinishLavaRelics) };
///     static const LavaRelicManager::Key key("LavaRelicManager"); // in its .cpp; a root has a place of that name
///     LavaRelicManager::Instance->CallBoss();                     // always the present game's
template<class T> class InSlot {
public:
	struct Access {
		T *operator->() const { return &**this; }
		T &operator*() const {
			static SlotRecord &place = SlotRecord::Find(Name());
			return *static_cast<T *>(place.Record());
		}
	};
	static constexpr Access Instance{};

	class Key {
	public:
		explicit Key(const char *key) {
			Name() = key;
			SlotRecord::Name(key, {[]() -> std::shared_ptr<void> { return std::make_shared<T>(); },
			                       [](const void *record) -> std::shared_ptr<void> {
				                       return std::make_shared<T>(*static_cast<const T *>(record));
			                       },
			                       TypeToSave<T>()});
		}
	};

private:
	static const char *&Name() {
		static const char *name = nullptr;
		return name;
	}
};

template<> struct SavedAs<SlotRecord> {
	static void Write(const SlotRecord &value, JsonWriter &to);
	static void Read(SlotRecord &value, const Json &from);
	static bool Empty(const SlotRecord &) { return false; }
	static void Detach(SlotRecord &value);
};
