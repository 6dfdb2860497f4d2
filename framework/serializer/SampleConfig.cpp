/*
 * Gives the two sample records their XML names and versions, and holds a text in that form. Each
 * Describe pairs a written name with a member, so the names used in RawText have to match those
 * given here. The child record stands inside the root record as an optional element.
 */
#include "framework/serializer/SampleConfig.h"

namespace Tarvik {

using Engine::Fields;

void SampleConfigChild::Describe(Fields<SampleConfigChild>& f) {
    // This name counts where the record is a document's root; inside SampleConfig the element
    // takes the name given to the field there.
    f.Element("child_object");
    f.Value("string_param", &SampleConfigChild::StringField);
    f.Value("float_param", &SampleConfigChild::FloatField);
    f.Value("date_time", &SampleConfigChild::DateField);
    f.List("set", &SampleConfigChild::SetField);
    f.Value("bool_param", &SampleConfigChild::BoolField);
}

void SampleConfig::Describe(Fields<SampleConfig>& f) {
    f.Element("root", 2);
    f.Value("string_field", &SampleConfig::StringField).Versions(0, 2);
    f.Value("int_field", &SampleConfig::IntField);
    f.Value("float_field", &SampleConfig::FloatField).KeepDefault();
    f.List("int", &SampleConfig::IntList);
    f.Value("string_dict", &SampleConfig::StringDict);
    f.Value("introduced_value", &SampleConfig::IntroducedValue).Versions(1);
    f.Value("deprecated_value", &SampleConfig::DeprecatedValue).Versions(0, 1);
    f.Value("child_object", &SampleConfig::ChildConfig);
}

// The text bears version 0 and leaves out both introduced_value and deprecated_value.
const std::string_view SampleConfig::RawText =
    "<root version = \"0\" string_field = \"test string field\" int_field=\"5\" float_field=\"0.1\">\r\n"
    "\t<child_object string_param=\"qwer\" float_param = \"1.51\" date_time=\"2019-12-19 20-00\" "
    "bool_param=\"True\">\r\n"
    "\t\t<set value=\"a\"/>\r\n"
    "\t\t<set value=\"b\"/>\r\n"
    "\t\t<set value=\"c\"/>\r\n"
    "\t</child_object>\r\n"
    "\t<int value=\"0\"/>\r\n"
    "\t<int value=\"1\"/>\r\n"
    "\t<int value=\"2\"/>\r\n"
    "\t<int value=\"3\"/>\r\n"
    "\t<int value=\"4\"/>\r\n"
    "\t<int value=\"6\"/>\r\n"
    "\t<string_dict name=\"a\" value=\"0\"/>\r\n"
    "\t<string_dict name=\"b\" value=\"1\"/>\r\n"
    "\t<string_dict name=\"c\" value=\"2\"/>\r\n"
    "</root>\r\n";

}  // namespace Tarvik
