#include "engine/scene/Component.h"

#include "engine/base/Report.h"
#include "engine/scene/Scene.h"

#include <map>

// Filled by static initialisers, so it must be there whoever comes first.
static std::map<std::string, const ComponentType *, std::less<>> &Names() {
	static std::map<std::string, const ComponentType *, std::less<>> names;
	return names;
}

bool NameComponent(std::string_view name, const ComponentType &type) {
	return Names().emplace(name, &type).second;
}

const ComponentType *FindComponentType(std::string_view name) {
	auto found = Names().find(name);
	return found == Names().end() ? nullptr : found->second;
}

Component::~Component() {
	Scene::Leave(*this);
	if (ranTasks) Tasks::StopAll(*this);
}

void Component::Enable(bool on) {
	if (enabled == on) return;
	enabled = on;
	if (node && node->live && created && !dying) node->SetActive(*this, on);
}

TaskRef Component::Run(Task task, std::string name) {
	if (!node || !node->live || dying) {
		ReportError("task " + name + " not started: " + (node ? node->Path() : "a component without a node") + " is hidden");
		return {};
	}
	ranTasks = true;
	return Tasks::Run(*this, std::move(task), std::move(name));
}
