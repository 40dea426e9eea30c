# From the splash, a tutorial, a den and a paused battle the way leads back to a vorl.
choose 0
expect cityselected == 6
run 3
choose 0
expect cityselected == 6
play scene upgrade 400
choose 0
expect scene upgrade
maxout 0
choose 0
expect scene upgrade
set vorlcityreached[0] 1
set vorlcitycheckpoint[0][1] 1
shop
click btncities
run 3
click btncity2
run 1
click btncheckpointnext
click btncitygo
until scene ingame 5
expect cityselected == 1
run 1
expect vorlpositionland > 10
expect vorlskilllvl[0][4] == 9
choose 0
expect scene upgrade
