using System.Text.Json.Serialization;

namespace Lanternway.Realm;

[JsonSerializable(typeof(Role))]
[JsonSourceGenerationOptions(WriteIndented = true, RespectNullableAnnotations = true, NumberHandling = JsonNumberHandling.Strict)]
sealed partial class RoleJson : JsonSerializerContext;
