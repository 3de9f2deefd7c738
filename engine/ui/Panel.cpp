/*
 * Looks up a widget by its path to set text or click handler.
 */
#include "engine/ui/Panel.h"

void Panel::SetText(std::string_view path, std::string text) const {
	Find<Text>(path)->text = std::move(text);
}

void Panel::OnClick(std::string_view path, std::function<void()> handler) {
	Find<Button>(path)->click.Set(std::move(handler));
}
