#pragma once

#include <string>

/// Where the project's sources lie, for tests that read some of them.
std::string SourceFolder();
