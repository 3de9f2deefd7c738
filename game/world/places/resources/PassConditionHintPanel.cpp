/*
 * Lists the conditions for passing a scene, a blank line between them. The text goes into Desc if
 * the scene has marks, else into Null, and the other one is emptied.
 */
#include "game/world/places/resources/PassConditionHintPanel.h"

#include "engine/base/Texts.h"
#include "game/world/worldmap/SceneInfoPanel.h"
#include "tables/instance_def.h"

COMPONENT_NAME(PassConditionHintPanel)

void PassConditionHintPanel::Init(int SceneID) {
	auto *scene = CSV::instance_def::Get(SceneID);
	if (!scene) return Close();
	std::string lines = Join(SceneInfoPanel::PassCondtionString(*scene), "\n\n");
	bool isListed = SceneInfoPanel::HasMarks(*scene);
	SetDesc("Title", scene->instance_name());
	SetText("Null", isListed ? "" : lines);
	SetText("Desc", isListed ? lines : "");
}
