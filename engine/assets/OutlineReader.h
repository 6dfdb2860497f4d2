// Fills C++ records from text files that people write. A fault is noted with its line, and reading goes on
// with the next field.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Outline.h"
#include "engine/data/Type.h"

namespace Engine {

// Each fault reads "file:line: what is wrong".
using Faults = std::vector<std::string>;
void Report(const Faults& faults);

class Object;

class OutlineReader {
public:
    OutlineReader(const Outline& file, Faults& faults) : _file(file), _faults(faults) {}

    void Fault(int line, const std::string& what);
    // Notes a fault such as `there is no sprite "panle"; did you mean "panel"?`
    void UnknownName(int line, std::string_view what, std::string_view wrong,
                     const std::vector<std::string>& known);

    void ReadFields(const Type& type, void* record, const std::vector<OutlineEntry>& entries);
    void ReadField(const Type& type, void* record, const std::string& name, const OutlineValue& value);
    bool ReadField(const Field& field, void* record, const OutlineValue& value);
    // Notes a fault for each field that breaks its rules, such as a required one that is missing.
    void CheckRequired(const Type& type, const void* record, int line);

protected:
    ~OutlineReader() = default;

    // An override may fill in parameters such as "$text" and keep the result in `store`.
    virtual const OutlineValue& Evaluate(const OutlineValue& value, OutlineValue& /*store*/) { return value; }
    // Points `reference` at the object that `name` means. This class looks for it only among the templates.
    virtual bool Point(const ValueType& reference, void* at, const OutlineValue& name);
    bool PointIntoTemplate(const ValueType& reference, void* at, std::string_view name);

    const Outline& _file;
    Faults& _faults;

private:
    bool Read(const ValueType& type, void* at, const OutlineValue& value, const Field& field,
              std::string_view format);
    bool ReadOwner(const ValueType& type, void* at, const OutlineValue& value);
    bool ReadAsset(const ValueType& type, void* at, const OutlineValue& value);
};

// Points the reference at `object`, or else at the first component or object in it that fits: the file may
// name an object "Title" whose Text the code wants. False when nothing fits.
bool PointAt(const ValueType& reference, void* at, Object& object);
std::string WantedName(const ValueType& type);

}  // namespace Engine
