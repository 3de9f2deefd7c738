#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

/// Panel layouts: XML files in content/panels, each a tree of named nodes with widgets and components, written as
/// docs/panels.md tells. Their looks come from the theme, so that all screens look like one game.
namespace Layouts {

/// A new instance of the layout under a resource path ("UIPanel/ShopPanel"), appended to `parent`, or at the scene's
/// root when none is given. Empty when there is no such layout; that is reported.
NodeRef Make(std::string_view path, NodeRef parent = {});
bool Exists(std::string_view path);
/// Reads it ahead of its first use.
void Preload(std::string_view path);
/// All paths there are, for tests.
std::vector<std::string> All();

/// How the game turns what a layout writes into what is shown: "@111" stands for a numbered word, and a packed text
/// holds all languages. Told once, before the program begins; true.
bool SetTexts(std::string (*numbered)(int word), std::string (*literal)(std::string_view text));
/// Forgets the layouts that were read, so that the next panels come in the language that is chosen then.
void Forget();

/// For tests: a layout, or "theme.xml", that is written in the program; its texts are shown as they are.
void Define(std::string_view path, std::string text);
/// What is wrong with the theme and the layouts of a folder, each line with its file; only with what the engine knows
/// when the game's components are not there.
std::vector<std::string> Check(std::string folder, bool gameIsThere = true);

} // namespace Layouts
