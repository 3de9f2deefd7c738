#include "game/world/places/resources/PassConditionHintPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "tables/instance_def.h"

COMPONENT_NAME(PassConditionHintPanel)

namespace {
enum : int { Met = 544, NotMet = 545 };
}

void PassConditionHintPanel::Init(int SceneID) {
	auto *scene = CSV::instance_def::Get(SceneID);
	if (!scene) return Close();
	CSV::Ints events = scene->mark_event();
	CSV::Texts texts = scene->mark_event_desc();
	bool isListed = !events.empty() && events[0] != 0;
	std::vector<std::string> lines;
	for (int i = 0; isListed && i < events.size(); i++) {
		std::string line = AsText(i + 1) + "、" + DescFormat::GetDesc(texts[i]);
		bool isMet = Util::ArrayContain(WorldRecords::Progress().PassEventID, events[i]);
		lines.push_back(isMet ? line + Word(Met) : InRed(line + Word(NotMet)));
	}
	SetDesc("Title", scene->instance_name());
	SetText("Null", isListed || texts.empty() ? "" : DescFormat::GetDesc(texts[0]));
	SetText("Desc", Join(lines, "\n\n"));
}
