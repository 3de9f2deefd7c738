#include "game/home/buildings/MaterialListInfoPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/ui/Uncovered.h"

COMPONENT_NAME(MaterialListInfoPanel)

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
			                HaveAndNeed(material.Owned(), material.count));
		return Join(lines, "\n");
	});
}
