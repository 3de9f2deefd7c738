#include "game/save/InSlot.h"

#include "game/app/Log.h"
#include "game/save/files/SlotFile.h"

#include <map>
#include <stdexcept>

/// Filled while the program starts, and never changed.
template<class Type> static std::map<std::string_view, Type> &Classes() {
	static std::map<std::string_view, Type> all;
	return all;
}

void SlotRecord::Name(const char *key, const Class &type) {
	if (!Classes<Class>().emplace(key, type).second)
		throw std::logic_error(std::string("two classes for the save's ") + key);
}

const SlotRecord::Class *SlotRecord::Type() const {
	auto found = Classes<Class>().find(key);
	return found == Classes<Class>().end() ? nullptr : &found->second;
}

SlotRecord &SlotRecord::Find(const char *key) {
	if (!key) throw std::logic_error("a record of the save slot without a Key");
	for (const SlotFile &file : SlotFile::All())
		if (void *place = file.members.Find(file.root, key, TypeToSave<SlotRecord>()))
			return *static_cast<SlotRecord *>(place);
	throw std::logic_error(std::string("no save root has a place for ") + key);
}

void *SlotRecord::Record() const {
	if (!record) record = Type()->make();
	return record.get();
}

Json &SlotRecord::Raw() {
	if (auto *type = Type(); type && type->saved) Log::Error("{0} has a record of its own in the save", key);
	return raw;
}

void SavedAs<SlotRecord>::Write(const SlotRecord &value, JsonWriter &to) {
	auto *type = value.Type();
	if (type && type->saved)
		type->saved->write(value.Record(), to);
	else
		to.Value(value.raw);
}

void SavedAs<SlotRecord>::Read(SlotRecord &value, const Json &from) {
	auto *type = value.Type();
	value.record = nullptr;
	value.raw = {};
	if (!type || !type->saved)
		value.raw = from;
	else if (!from.IsNull())
		type->saved->read(value.Record(), from);
}

bool SavedAs<SlotRecord>::Empty(const SlotRecord &value) {
	auto *type = value.Type();
	return !(type && type->saved) && value.raw.IsNull();
}

void SavedAs<SlotRecord>::Detach(SlotRecord &value) {
	if (!value.record) return;
	auto *type = value.Type();
	value.record = type->copy(value.record.get());
	if (type->saved) type->saved->detach(value.record.get());
}
