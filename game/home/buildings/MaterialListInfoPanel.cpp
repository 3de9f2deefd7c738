#include "game/home/buildings/MaterialListInfoPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/ui/Uncovered.h"

COMPONENT_NAME(MaterialListInfoPanel)

/// Where a material comes from is the second line of its description. It is paler than the names, so that these can be
/// found at a glance.
static std::string SourceOf(const Cost &material) {
	std::string about = PropModule::GetPropDesc(material.type, material.id);
	size_t end = about.find('\n');
	return end == about.npos ? "" : "<color=#7A5C3E>" + about.substr(end) + "</color>";
}

void MaterialListInfoPanel::Created() {
	SetText("True/Text", Word(Words::Confirm));
	for (auto *button : {"True", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void MaterialListInfoPanel::Init(std::string titleName, const Costs &materials) {
	SetText("Title", std::move(titleName));
	Uncovered::Keep(Find<Text>("Desc"), [materials] {
		std::vector<std::string> lines;
		for (const Cost &material : materials)
			lines.push_back(PropModule::GetPropName(material.type, material.id) + Word(Words::Colon) +
			                HaveAndNeed(material.Owned(), material.count) +
			                (material.IsMet() ? "" : SourceOf(material)));
		return Join(lines, "\n");
	});
}
