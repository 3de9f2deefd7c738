/*
 * Ties a keyed place in the save roots to the class that a mode registers for it. A Key object
 * enters the make, copy and save functions during program start; Find then looks through the slot
 * files' members for the place, and Record fills it on first use. Writing, reading and detaching
 * go through the same table, so a key must be registered before its place is used.
 */
#include "game/save/InSlot.h"

#include "engine/base/Json.h"
#include "game/save/files/SlotFile.h"

#include <map>
#include <stdexcept>

/// Filled while the program starts, and never changed.
template<class Type> static std::map<std::string_view, Type> &Classes() {
	// Local to the function, so that it exists for whichever Key is constructed first, in any
	// source file.
	static std::map<std::string_view, Type> all;
	return all;
}

void SlotRecord::Name(const char *key, const Class &type) {
	if (!Classes<Class>().emplace(key, type).second)
		throw std::logic_error(std::string("two classes for the save's ") + key);
}

const SlotRecord::Class &SlotRecord::Type() const {
	auto found = Classes<Class>().find(key);
	if (found == Classes<Class>().end()) throw std::logic_error(std::string("no class for the save's ") + key);
	return found->second;
}

SlotRecord &SlotRecord::Find(const char *key) {
	if (!key) throw std::logic_error("a record of the save slot without a Key");
	for (const SlotFile &file : SlotFile::All())
		if (void *place = file.members.Find(file.root, key, TypeToSave<SlotRecord>()))
			return *static_cast<SlotRecord *>(place);
	throw std::logic_error(std::string("no save root has a place for ") + key);
}

void *SlotRecord::Record() const {
	if (!record) record = Type().make();
	return record.get();
}

void SavedAs<SlotRecord>::Write(const SlotRecord &value, JsonWriter &to) {
	// Record() makes a record that was never asked for, so a new one is written and not null.
	value.Type().saved.write(value.Record(), to);
}

void SavedAs<SlotRecord>::Read(SlotRecord &value, const Json &from) {
	// Members that the document lacks must start from a new record's values, not from those of the
	// record held before.
	value.record = nullptr;
	if (!from.IsNull()) value.Type().saved.read(value.Record(), from);
}

void SavedAs<SlotRecord>::Detach(SlotRecord &value) {
	if (!value.record) return;
	// Whoever shares the old record keeps it; only the copy is detached further down.
	value.record = value.Type().copy(value.record.get());
	value.Type().saved.detach(value.record.get());
}
