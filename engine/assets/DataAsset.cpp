/*
 * Turns an outline that holds a single record into an object of the class that the record names.
 * The object is made first, then its fields are read, then the required ones are checked. A file
 * without a usable record throws, while faults in fields are gathered and the asset is returned
 * all the same.
 */
#include "engine/assets/DataAsset.h"

namespace Engine {

namespace {

struct RecordReader final : OutlineReader {
    using OutlineReader::OutlineReader;
};

}  // namespace

std::shared_ptr<const DataAsset> ReadDataAsset(std::string_view name, const Outline& file, Faults& faults) {
    if (file.Root.Below.size() != 1 || file.Root.Below[0].Mark || !file.Root.Entries.empty())
        throw Error(file.Where(1) + "a data file holds one record and begins with its class");
    const OutlineLine& line = file.Root.Below[0];
    RecordReader reader(file, faults);

    std::unique_ptr<DataAsset> asset;
    const ValueType& owner = ValueTypeOf<std::unique_ptr<DataAsset>>();
    const Type* type = Types::Find(line.Name);
    // `asset` owns the new object, and `record` is the address at which its fields are filled in.
    void* record = type ? owner.Make(&asset, *type) : nullptr;
    if (!record) {
        std::vector<std::string> names;
        for (const Type* known : Types::DerivedFrom(TypeOf<DataAsset>())) names.push_back(known->Name);
        reader.UnknownName(line.Number, "class of data", line.Name, names);
        // `UnknownName` adds its message to `faults`; here it is taken out again, to be thrown
        // instead.
        std::string fault = std::move(faults.back());
        faults.pop_back();
        throw Error(fault);
    }
    asset->Name = name;
    reader.ReadFields(*type, record, line.AsValue().Entries);
    reader.CheckRequired(*type, record, line.Number);
    if (type->AfterParsing) type->AfterParsing(record);
    return asset;
}

}  // namespace Engine
