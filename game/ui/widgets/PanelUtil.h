#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Text.h"

#include <string>
#include <string_view>

/// What panels do with lists, captions and texts that may not fit.
class PanelUtil {
public:
	/// A shown copy of a list's template in its natural size.
	static NodeRef CloneObj(NodeRef obj, NodeRef Parent);

	/// Points as tables give them: "(3.5, -2)" or "4_7". What is missing is 0.
	static Vec3 Vector3Parse(std::string_view str);
	static Vec2 Vector2Parse(std::string_view str);

	/// Shows as much of a text as fits into its box, with "…" where it is cut. The end is shown whole.
	static void SetTextWithEllipsis(Ref<Text> textComponent, std::string value, const std::string &end = "");
	/// The same for a single line.
	static void SetTextWithEllipsis_OneLine(Ref<Text> textComponent, std::string text);
};
