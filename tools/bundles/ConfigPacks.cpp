#include "tools/bundles/ConfigPacks.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/XmlDocument.h"
#include "engine/platform/Zip.h"
#include "framework/configs/ConfigsSettings.h"
#include "framework/serializer/ReflectionCache.h"
#include "framework/serializer/SchemaWriter.h"
#include "framework/utils/Collections.h"
#include "framework/utils/EnumFactory.h"
#include "framework/utils/HashUtils.h"
#include "game/app/GameConfigs.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/configs/DefsConfig.h"
#include "game/kitchen/balance/BalanceCheck.h"

namespace Tools {

namespace fs = std::filesystem;
using Engine::Console;
using Tarvik::ConfigSetup;
using Tarvik::ConfigsUtils;
using Tarvik::SchemaWriter;

static Tarvik::ConfigsSettings KnownConfigs() {
    Tarvik::ConfigsSettings settings;
    Zadodir::RegisterGameConfigs(settings);
    return settings;
}

static std::string SumOf(const ConfigFiles& configs) {
    std::string all;
    for (const auto& [path, file] : configs) all += path + Engine::ReadFile(file);
    return std::to_string(Tarvik::HashUtils::Crc32String(all));
}

void WriteVersion(ConfigFiles& configs, const fs::path& folder) {
    const auto config = configs.find("Configs/Version/VersionConfig.xml");
    if (config == configs.end()) return;
    Engine::DiskFiles files(folder, folder);
    const fs::path file = folder / "VersionConfig.xml", latest = folder / "VersionConfig.txt";
    const std::string sum = SumOf(configs), known = files.Exists(latest) ? files.Read(latest) : "";
    if (!known.ends_with(" " + sum) || !files.Exists(file)) {
        int64_t before = 0, now = 0;
        Engine::TryParse(known.substr(0, known.find(' ')), before);
        Engine::TryParse(Engine::DateTime::FromUnix(std::time(nullptr)).ToText("yyyyMMddHHmm"), now);
        const std::string version = Engine::ToText(std::max(now, before + 1));
        Engine::XmlDocument document =
            Engine::XmlDocument::Parse(Engine::ReadFile(config->second), config->second.string());
        document.Root().Add("version").SetAttribute("value", version);
        files.Write(file, document.ToText());
        files.Write(latest, version + " " + sum);
    }
    config->second = file;
}

ConfigFiles WriteConfigCompanions(const ConfigFiles& configs, const fs::path& folder) {
    ConfigFiles companions;
    Engine::DiskFiles files(folder, folder);
    auto write = [&](const std::string& path, const std::string& text) {
        fs::path file = folder / path;
        files.MakeFolder(file.parent_path());
        // An unchanged file keeps its time of change, so that its bundle isn't written again.
        if (!files.Exists(file) || files.Read(file) != text) files.Write(file, text);
        companions[path] = file;
    };
    write(std::string(ConfigsUtils::BaseSchemaPath) + ".xml", SchemaWriter::BaseSchema());
    const Tarvik::ConfigsSettings settings = KnownConfigs();
    for (const auto& [name, setup] : settings.GetConfigs())
        if (setup.Record)
            write(ConfigsUtils::GetSchemaPath(name) + ".xml", SchemaWriter::SchemaOf(*setup.Record));
    write(std::string(ConfigsUtils::EditionPath) + ".txt", SumOf(configs));
    return companions;
}

// Finds elements that the game ignores, since it reads only the first of their name.
static void FindRepeated(const Tarvik::ParseableConfigInfo& info, Engine::XmlNode element,
                         std::vector<Engine::XmlNode>& repeated) {
    for (const auto* properties :
         {&info.ComplexProperties, &info.DataStructureProperties, &info.LegacyProperties})
        for (const Tarvik::ParseablePropertyInfo& property : *properties) {
            const std::string& name = property.ElementName();
            const bool isOne = !property.IsCollection() || property.HasContainer();
            const Engine::XmlNode second = isOne ? element.Child(name).Next(name) : Engine::XmlNode();
            if (second && !Tarvik::Contains(repeated, second)) repeated.push_back(second);
            if (!property.Record || property.IsLegacy()) continue;
            const Engine::XmlNode parent = property.HasContainer() ? element.Child(name) : element;
            for (const Engine::XmlNode child : parent.Children(property.Field->Name))
                FindRepeated(*property.Record, child, repeated);
        }
}

// The most breaches of the schema that are reported for one file. A repeated event can have the same breach
// each time.
static constexpr int MostFaults = 20;

void CheckConfigs(const ConfigFiles& configs) {
    const Tarvik::ConfigsSettings settings = KnownConfigs();
    std::vector<std::pair<std::string, std::shared_ptr<Tarvik::IConfig>>> records;
    std::shared_ptr<const Zadodir::DefsConfig> defs = std::make_shared<Zadodir::DefsConfig>();
    for (const auto& [path, file] : configs) {
        std::string name, variant, pack = fs::path(path).parent_path().filename();
        ConfigsUtils::TryParseConfigFileName(file.filename().string(), name, variant);
        const ConfigSetup* setup = settings.TryCreateSetup(name);
        if (!setup || setup->Pack != pack) {
            Console::Error(file.string() + ": the game has no " + name + " in the pack " + pack);
            continue;
        }
        if (!setup->Record) continue;
        try {
            Engine::XmlSchema schema(SchemaWriter::SchemaOf(*setup->Record), SchemaWriter::BaseSchema());
            const Engine::XmlDocument document =
                Engine::XmlDocument::Parse(Engine::ReadFile(file), file.string());
            const std::vector<std::string> faults = schema.FaultsOf(document);
            for (size_t i = 0; i < std::min<size_t>(faults.size(), MostFaults); ++i)
                Console::Error(faults[i]);
            if (!faults.empty()) continue;
            std::vector<Engine::XmlNode> repeated;
            FindRepeated(Tarvik::ReflectionCache::GetImplementationInfo(*setup->Record), document.Root(),
                         repeated);
            for (const Engine::XmlNode each : repeated)
                Console::Error(
                    Engine::Format("{0}:{1}: \"{2}\" stands twice", file.string(), each.Line(), each.Name()));
            std::shared_ptr<Tarvik::IConfig> record = setup->Create();
            record->Load(document.Root());
            records.emplace_back(file.string(), record);
            if (auto found = std::dynamic_pointer_cast<Zadodir::DefsConfig>(record)) defs = found;
        } catch (const Engine::Error& error) {
            Console::Error(error.what());
        }
    }
    for (const auto& [file, record] : records)
        for (const std::string& mistake : Zadodir::MistakesIn(*record, *defs))
            Console::Error(file + ": " + mistake);
}

void PublishConfigs(const ConfigFiles& configs, const fs::path& server) {
    // This becomes the current device. Its platform, Android, is part of the server's paths.
    Engine::Device device;
    std::map<std::string, std::vector<Engine::ZipEntry>> packs;
    for (const auto& [path, file] : configs)
        packs[fs::path(path).parent_path().filename()].push_back({file.filename(), Engine::ReadFile(file)});
    Engine::DiskFiles files(server, server);
    files.DeleteFolder(server / "configs");
    for (const auto& [name, entries] : packs) {
        auto pack = Tarvik::EnumFactory<Zadodir::ConfigPack>::Parse(name);
        fs::path archive = server / Zadodir::NetUtils::GetLegacyConfigsPackLink(pack);
        files.MakeFolder(archive.parent_path());
        files.Write(archive, Engine::WriteZip(entries));
    }
}

}  // namespace Tools
