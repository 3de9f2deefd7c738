#include "game/modes/museum/Museum.h"

#include "game/app/text/NumFormat.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"

#include <algorithm>

namespace Museum {

static const Museum::Key key("Museum");

/// The list in the museum's save that holds things of a type; null for other types.
static const char *ListOf(int type) {
	static constexpr const char *lists[] = {"makeDecorationList", "unlockElementList", "unlockElementPetList",
	                                        "flagPatternList"};
	return type >= 407 && type <= 410 ? lists[type - 407] : nullptr;
}

static std::vector<MuseumProp> Read(int type) {
	std::vector<MuseumProp> props;
	if (const char *list = ListOf(type))
		SavedAs<std::vector<MuseumProp>>::Read(props, PlayerData::Me->Museum.Raw()[list]);
	return props;
}

static void Write(int type, const std::vector<MuseumProp> &props) {
	Json list = Json::Array();
	for (const MuseumProp &prop : props) {
		Json entry = Json::Object();
		entry.Set("ID", prop.ID).Set("Type", prop.Type).Set("Num", prop.Num);
		list.Add(std::move(entry));
	}
	PlayerData::Me->Museum.Raw().Set(ListOf(type), std::move(list));
}

void Museum::OpenMuseumPanel() { LoadPanel::TellNotOpen(); }

void Museum::AddProp(int type, int id, int count) {
	std::vector<MuseumProp> props = Read(type);
	auto same = std::ranges::find_if(props, [=](const MuseumProp &prop) { return prop.Type == type && prop.ID == id; });
	if (same == props.end())
		props.push_back({id, type, count});
	else
		same->Num = int(std::min<int64_t>(int64_t(same->Num) + count, NumFormat::Largest));
	Write(type, props);
}

int Museum::GetPropCount(int type, int ID) const {
	int64_t sum = 0;
	for (const MuseumProp &prop : Read(type))
		if (prop.ID == ID) sum += prop.Num;
	return int(std::min<int64_t>(sum, NumFormat::Largest));
}

bool Museum::DeletePropCount(int type, int ID, int count) {
	if (count < 1) return count == 0;
	std::vector<MuseumProp> props = Read(type);
	for (MuseumProp &prop : props) {
		if (prop.ID != ID) continue;
		int taken = std::clamp(prop.Num, 0, count);
		prop.Num -= taken;
		count -= taken;
	}
	if (ListOf(type)) Write(type, props);
	return count == 0;
}

}
