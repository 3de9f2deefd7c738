/*
 * Writes a pet in full or core form, depending on outWarehouse.
 */
#include "game/units/Pet.h"

void Pet::Save(JsonWriter &to) const { (outWarehouse ? SavedMembers() : CoreMembers()).Write(this, to); }

void Pet::SaveStored(JsonWriter &to) const { (outWarehouse ? StoredMembers() : CoreMembers()).Write(this, to); }
