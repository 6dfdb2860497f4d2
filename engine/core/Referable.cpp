#include "engine/core/Referable.h"

#include <cxxabi.h>

#include <cstdlib>

namespace Engine {

std::string ReadableName(const char* mangled) {
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, &status),
                                                     &std::free);
    return status == 0 ? name.get() : mangled;
}

AbsentReference::AbsentReference(const char* type)
    : Error("This " + ReadableName(type) + " is gone or was never set") {}

// The lifeline of all targets whose EndReferences was called before anybody pointed at them.
static Lifeline EndedUnseen{nullptr, 1};

void Referable::MakeLifeline() const {
    _lifeline = new Lifeline{const_cast<Referable*>(this), 1};
}

Referable::~Referable() {
    if (!_lifeline) return;
    _lifeline->Target = nullptr;
    if (--_lifeline->Holders == 0) delete _lifeline;
}

void Referable::EndReferences() {
    if (!_lifeline) {
        _lifeline = &EndedUnseen;
        ++EndedUnseen.Holders;
    }
    _lifeline->Target = nullptr;
}

void AnyRef::Free(Lifeline* lifeline) {
    delete lifeline;
}

namespace {
std::vector<Referable*>& Dead() {
    static auto* dead = new std::vector<Referable*>;  // outlives every static owner
    return *dead;
}
}  // namespace

void Graveyard::Bury(Referable* dead) {
    Dead().push_back(dead);
}

void Graveyard::Clear() {
    // Objects that are buried while others are deleted are deleted in the next round.
    while (!Dead().empty()) {
        std::vector<Referable*> round;
        round.swap(Dead());
        for (Referable* each : round) delete each;
    }
}

}  // namespace Engine
