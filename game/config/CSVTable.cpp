/*
 * Finds a table by walking through the schema's list until the name matches, and logs the ids that
 * a table lacks.
 */
#include "game/config/CSVTable.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"

#include <algorithm>

namespace CSV {

void CSVTable::ReportMissing(int id) const { ReportError(Format("no id:{0} in {1}.csv", id, shape.name)); }

CSVTable *FindTable(std::string_view name) {
	auto tables = AllTables();
	auto found = std::ranges::find(tables, name, &CSVTable::Name);
	return found == tables.end() ? nullptr : *found;
}

} // namespace CSV
