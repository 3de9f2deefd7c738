/*
 * Shows a notice; its button closes the panel and then runs the action.
 */
#include "game/world/elements/notices/NoticWidgetPanel.h"

#include "game/app/Words.h"

COMPONENT_NAME(NoticWidgetPanel)

void NoticWidgetPanel::Init(std::string Desc, std::function<void()> action) {
	SetText("Scroll View/Viewport/Content/Desc", std::move(Desc));
	SetText("True/Text", Word(Words::Confirm));
	// The click handler owns the action, so the panel needs no field for it.
	Find<Button>("True")->click.Set([this, action = std::move(action)] {
		LoadPanel::ClosePanel(node);
		if (action) action();
	});
}
