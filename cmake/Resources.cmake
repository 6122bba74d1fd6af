# Embeds the resources that a list names (see src/resources/resources.list) into a target.
function(embed_resources target list)
endfunction()
