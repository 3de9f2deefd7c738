/*
 * Keeps one text node per line and switches off those outside the viewport. Add measures a line
 * and asks for a scroll to the end; LateFrame carries that out over two frames and then decides
 * what is drawn.
 */
#include "game/fight/encounters/views/EventLog.h"

#include "engine/ui/Scroll.h"
#include "game/app/Util.h"

COMPONENT_NAME(EventLog)

void EventLog::Add(const std::string &line) {
	if (line.empty()) return;
	NodeRef content = At("Viewport/Content"), entry = Util::CloneObj(content->At("Text"), content);
	auto text = entry->Get<Text>();
	text->text = line;
	entry->name = AsText(int(lines.size()) + 1);
	entry->size.y = text->NaturalHeight(entry->size.x);
	lines.push_back(text);
	ScrollToEnd();
}

void EventLog::Clear() {
	for (auto &line : std::exchange(lines, {})) {
		line->node->Show(false);
		line->node->Remove();
	}
}

void EventLog::LateFrame() {
	if (framesToFollow > 0) {
		framesToFollow--;
		node->Get<Scroll>()->SetPosition({0, 0});
	}
	DrawOnlyWhatIsInView();
}

void EventLog::DrawOnlyWhatIsInView() {
	NodeRef content = At("Viewport/Content");
	float scrolled = content->offset.y, height = node->Size().y;
	Vec3 view{scrolled, height, content->Size().y};
	if (std::exchange(lastView, view) == view) return;
	for (auto &line : lines) {
		float middle = -line->node->LocalPos().y - scrolled, reach = line->node->size.y;
		line->Enable(middle > -reach && middle < height + reach);
	}
}
