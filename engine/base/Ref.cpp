#include "engine/base/Ref.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <string>

static std::string ReadableName(const char *type) {
	int status = 0;
	std::unique_ptr<char, void (*)(void *)> name(abi::__cxa_demangle(type, nullptr, nullptr, &status), std::free);
	return status == 0 ? name.get() : type;
}

EmptyRef::EmptyRef(const char *type) : std::runtime_error("no " + ReadableName(type) + " here any more") {}
