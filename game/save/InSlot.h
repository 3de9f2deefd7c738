#pragma once

#include "engine/base/Json.h"
#include "game/save/Saved.h"

#include <memory>
#include <string_view>

/// A place in the save roots for the record of one mode. The roots know its key only; which class stands there is said
/// in the mode's folder, with an InSlot. As long as no class saves itself there, what the file holds is kept.
class SlotRecord {
public:
	explicit SlotRecord(const char *key) : key(key) {}

	/// What the file holds, for those who note something for a mode that is still to be built. Once its class saves
	/// itself they have to ask that one, and are reported.
	Json &Raw();

private:
	template<class T> friend class InSlot;
	friend struct SavedAs<SlotRecord>;

	struct Class {
		std::shared_ptr<void> (*make)();
		std::shared_ptr<void> (*copy)(const void *record);
		const SavedType *saved; ///< none for a class that saves nothing yet
	};
	static void Name(const char *key, const Class &type);
	/// The place with that key in the present game; looked up once.
	static SlotRecord &Find(const char *key);
	const Class *Type() const;
	void *Record() const;

	const char *key;
	Json raw;
	mutable std::shared_ptr<void> record; ///< made when it is first asked for
};

/// The record that a mode keeps in the save slot. It begins anew with each game, and with one that was saved before
/// the mode existed:
///
///     class LavaRelicManager : public InSlot<LavaRelicManager> { … SAVED(IsCalledBoss, FinishLavaRelics) };
///     static const LavaRelicManager::Key key("LavaRelicManager"); // in its .cpp; a root has a place of that name
///     LavaRelicManager::Instance->CallBoss();                     // always the present game's
///
/// Without a SAVED line it lives as long as the game is played, and the file's content is kept.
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
			SlotRecord::Class type{[]() -> std::shared_ptr<void> { return std::make_shared<T>(); },
			                       [](const void *record) -> std::shared_ptr<void> {
				                       return std::make_shared<T>(*static_cast<const T *>(record));
			                       },
			                       nullptr};
			if constexpr (SavedRecord<T>) type.saved = &TypeToSave<T>();
			SlotRecord::Name(key, type);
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
	/// A class always writes its record.
	static bool Empty(const SlotRecord &value);
	static void Detach(SlotRecord &value);
};
