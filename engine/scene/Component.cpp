#include "engine/scene/Component.h"

#include "engine/base/Report.h"
#include "engine/scene/Scene.h"

#include <map>
#include <utility>
#include <vector>

// Filled by static initialisers, so it must be there whoever comes first.
static std::map<std::string, const ComponentType *, std::less<>> &Names() {
	static std::map<std::string, const ComponentType *, std::less<>> names;
	return names;
}

/// Names that a second class has asked for. Before the program has begun nobody listens to a report.
static std::vector<std::string> &Doubles() {
	static std::vector<std::string> names;
	return names;
}

bool NameComponent(std::string_view name, const ComponentType &type) {
	auto [named, isNew] = Names().emplace(name, &type);
	if (named->second != &type) Doubles().emplace_back(name);
	return isNew;
}

const ComponentType *FindComponentType(std::string_view name) {
	for (const std::string &twice : std::exchange(Doubles(), {}))
		ReportError("two components are named " + twice + "; layouts get the first");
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
