/*
 * Turns a list of costs, or of item records first copied into Costs, into one line of names and
 * counts, so that both kinds read alike.
 */
#include "game/items/costs/ItemList.h"

#include "engine/base/Texts.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"

std::string Listed(const Costs &items) {
	std::vector<std::string> entries;
	for (auto [type, id, count] : items) entries.push_back(Format("{0}*{1}", PropModule::GetPropName(type, id), count));
	return Join(entries, Punctuation::Also());
}

std::string Listed(const Records<PropInfo> &items) {
	Costs listed;
	for (const auto &item : items) listed.push_back({item->Type, item->ID, item->Num});
	return Listed(listed);
}
