/*
 * Turns a type's mangled name into readable text and builds the message of EmptyRef from it.
 */
#include "engine/base/Ref.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <string>

std::string ReadableName(const std::type_info &type) {
	int status = 0;
	// The demangled name comes from malloc, so free must release it; if demangling fails, the raw
	// name is returned.
	std::unique_ptr<char, void (*)(void *)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
	return status == 0 ? name.get() : type.name();
}

EmptyRef::EmptyRef(const std::type_info &type) : std::runtime_error("no " + ReadableName(type) + " here any more") {}
