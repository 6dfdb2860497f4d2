/*
 * Ties the names used in the A/B test config to the fields of its structs. AbTestConfig describes
 * the root, and its lists and values lead on to the descriptions of the nested types, down to
 * single groups and overrides. The strings are the file format: a field can be renamed freely, but
 * a changed string no longer matches existing configs.
 */
#include "game/core/abtests/AbTestConfig.h"

namespace Zadodir {

using Engine::Fields;

void AbTestGroupInfo::Describe(Fields<AbTestGroupInfo>& f) {
    f.Element("group");
    f.Value("name", &AbTestGroupInfo::Name);
    // Both bounds are read as text, because they are written in hexadecimal.
    f.Value("cohort_min_value", &AbTestGroupInfo::CohortMinValue);
    f.Value("cohort_max_value", &AbTestGroupInfo::CohortMaxValue);
}

void AbTestInfo::Describe(Fields<AbTestInfo>& f) {
    f.Element("testing");
    f.Value("name", &AbTestInfo::Name);
    f.Value("enabled", &AbTestInfo::Enabled);
    f.Value("max_user_level", &AbTestInfo::MaxUserLevel);
    f.Value("start_digit", &AbTestInfo::StartDigit);
    f.Value("length", &AbTestInfo::Length);
    f.Value("start_time", &AbTestInfo::StartTime);
    f.Value("end_time", &AbTestInfo::EndTime);
    f.List("group", &AbTestInfo::Groups);
}

void AbTestMigrationInfo::Describe(Fields<AbTestMigrationInfo>& f) {
    f.Element("migration");
    f.Value("old_test_name", &AbTestMigrationInfo::OldTestName);
    f.Value("old_group_name", &AbTestMigrationInfo::OldGroupName);
    f.Value("new_test_name", &AbTestMigrationInfo::NewTestName);
    f.Value("new_group_name", &AbTestMigrationInfo::NewGroupName);
}

void AbTestOverrideGroupOverrideInfo::Describe(Fields<AbTestOverrideGroupOverrideInfo>& f) {
    f.Element("override");
    f.Value("config_name", &AbTestOverrideGroupOverrideInfo::ConfigName);
    f.Value("config_variant", &AbTestOverrideGroupOverrideInfo::ConfigVariant);
    // The file says "name" here, but the value is the path of the nodes to change.
    f.Value("name", &AbTestOverrideGroupOverrideInfo::Selector);
    f.Value("value", &AbTestOverrideGroupOverrideInfo::Value);
}

// Swaps one variant of a config for another, while an override changes single values inside a
// variant.
void AbTestConfigReplacementInfo::Describe(Fields<AbTestConfigReplacementInfo>& f) {
    f.Element("replace_config");
    f.Value("name", &AbTestConfigReplacementInfo::ConfigName);
    f.Value("old_variant", &AbTestConfigReplacementInfo::OldVariant);
    f.Value("new_variant", &AbTestConfigReplacementInfo::NewVariant);
}

void AbTestOverrideGroupInfo::Describe(Fields<AbTestOverrideGroupInfo>& f) {
    f.Element("group");
    f.Value("enabled", &AbTestOverrideGroupInfo::Enabled);
    f.Value("persist", &AbTestOverrideGroupInfo::Persist);
    f.List("override", &AbTestOverrideGroupInfo::Overrides);
    f.List("replace_config", &AbTestOverrideGroupInfo::ConfigReplacements);
}

void AbTestOverrideInfo::Describe(Fields<AbTestOverrideInfo>& f) {
    f.Element("overrides");
    // Groups is a map, hence Value and not List. Its keys are the group names by which
    // AbTestController looks the entries up.
    f.Value("group", &AbTestOverrideInfo::Groups);
}

void AbTestConfig::Describe(Fields<AbTestConfig>& f) {
    f.Element("root");
    // These entries sit inside a "migrations" element, unlike the tests below, for which no parent
    // is given.
    f.List("migration", &AbTestConfig::MigrationInfos).Parent("migrations");
    f.List("testing", &AbTestConfig::TestInfos);
    // Optional, so it has to be checked before use, as GetOverrideGroupInfo does.
    f.Value("overrides", &AbTestConfig::Overrides);
}

}  // namespace Zadodir
